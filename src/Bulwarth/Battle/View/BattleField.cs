using static Tarrowind.Bulwarth.UI.Scenery.Props;

namespace Tarrowind.Bulwarth.Battle.View;

/// <summary>
/// The layers of the battlefield, from back to front, in the coordinates of the rules. On a <see cref="Ground"/>, objects further
/// down are in front.
/// </summary>
public sealed class BattleField : Canvas
{
    /// <summary>The bushes hide the painted ground's lower edge up to this height.</summary>
    private const float HedgeTop = 16;

    public BattleField(CastleLook look)
    {
        Look = look;
        Children =
        [
            Camera = new Camera
            {
                Children =
                [
                    new Backdrop
                    {
                        Children =
                        [
                            new Horizon(look.Around.Above, look.Around.Below),
                            Stretched(look.Sky, DeviceScreen.UnitsHigh - 90, 90),
                            .. Across(look.Hills), .. Across(look.Ground), .. Across(look.Yard), new Vignette(),
                            Put(look.WallLower, 0, DeviceScreen.UnitsHigh), Put(look.WallRear, 0, DeviceScreen.UnitsHigh),
                        ],
                    },
                    look.Weather, Buildings, Enemies, Loot, Put(look.Battlement, 0, DeviceScreen.UnitsHigh), Towers, People,
                    new Hedge(look.Around.Bushes, HedgeTop), Tosses, Shots, Impacts, DamageNumbers, Signs, Badges,
                ],
            },
            new Beams(),
        ];
    }

    public CastleLook Look { get; }

    /// <summary>Shakes at heavy blows, as when a tower falls.</summary>
    public Camera Camera { get; }

    public Ground Buildings { get; } = new();

    public Ground Enemies { get; } = new();

    /// <summary>Gold and trophies. In front of all enemies, so that the player can find and tap them in a crowd.</summary>
    public Ground Loot { get; } = new();

    public Ground Towers { get; } = new();

    /// <summary>Defenders and the commandant.</summary>
    public Ground People { get; } = new();

    public Tosses Tosses { get; } = new();

    public SceneObject Shots { get; } = new();

    public Impacts Impacts { get; } = new();

    public DamageNumbers DamageNumbers { get; } = new();

    /// <summary>Bars and bubbles, in front of all figures.</summary>
    public SceneObject Signs { get; } = new();

    /// <summary>In front of the signs: the numbers of the commandant's queue, notices, and effects such as confetti.</summary>
    public SceneObject Badges { get; } = new();

    /// <summary>Darkens the edges of the field, including parts that only tall or wide windows show.</summary>
    private sealed class Vignette() : Picture(Sprites.Battle.Vignette)
    {
        /// <summary>The fraction of the picture that is hidden on each side, as the outermost pixels are soft.</summary>
        private const float Edge = 0.05f;

        protected override void Draw(Painter painter)
        {
            var seen = GetUpwards<Canvas>()!.Visible;
            var size = new Vector2(Beams.Right - Beams.Left, seen.Height);
            var edge = 1 + 2 * Edge;
            var corner = new Vector2(Beams.Left, seen.Y) - size * Edge;
            if (Image is { } shadow)
                painter.Sprite(shadow, new Rect(corner.X, corner.Y, size.X * edge, size.Y * edge), Tint);
        }
    }
}
