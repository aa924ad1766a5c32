using System.Numerics;
using Tarrowind.Bulwarth.Battle.View.Enemies;
using Tarrowind.Bulwarth.Battle.View.Shots;
using Tarrowind.Content;
using Tarrowind.Engine.Drawing;
using Tarrowind.Engine.Hosting;
using Tarrowind.Engine.Interface;
using Tarrowind.Engine.Objects;

namespace Tarrowind.Bulwarth.Battle.View;

/// <summary>
/// The field in its layers, from the back to the front. Places on it are places of the rules; on a <see cref="Ground"/> whoever
/// stands lower is in front.
/// </summary>
public sealed class BattleField : Canvas
{
    public BattleField(CastleLook look)
    {
        Look = look;
        Children =
        [
            Camera = new Camera
            {
                Children =
                [
                    Stretch(look.Sky, 90), Lay(look.Hills), Lay(look.Ground), Lay(look.Yard),
                    Stretch(Sprites.Battle.Vignette, DeviceScreen.UnitsHigh), Lay(look.WallLower), Lay(look.WallRear), look.Weather,
                    Buildings, Enemies, Loot, Lay(look.Battlement), Towers, People, Shots, Impacts, DamageNumbers, Signs, Badges,
                ],
            },
        ];
    }

    public CastleLook Look { get; }

    /// <summary>Shakes when something heavy falls.</summary>
    public Camera Camera { get; }

    public Ground Buildings { get; } = new();

    public Ground Enemies { get; } = new();

    /// <summary>Before all enemies: it must be found and tapped in a crowd.</summary>
    public Ground Loot { get; } = new();

    public Ground Towers { get; } = new();

    /// <summary>Defenders and the commandant.</summary>
    public Ground People { get; } = new();

    public SceneObject Shots { get; } = new();

    public Impacts Impacts { get; } = new();

    public DamageNumbers DamageNumbers { get; } = new();

    /// <summary>Bars and bubbles over all heads.</summary>
    public SceneObject Signs { get; } = new();

    /// <summary>Numbers of the commandant's queue, which hang over the edges of signs, and what passes over everything.</summary>
    public SceneObject Badges { get; } = new();

    /// <summary>Its drawing begins in the upper left corner of the screen and goes on beyond both sides.</summary>
    private static Picture Lay(SpriteId layer) => new(layer)
    {
        Anchor = Anchor.BottomLeft,
        StandsOnOrigin = true,
        Position = new Vector2(0, DeviceScreen.UnitsHigh),
    };

    /// <summary>A narrow strip, hung from the upper edge over the whole width.</summary>
    private static Picture Stretch(SpriteId strip, float height) => new(strip)
    {
        Anchor = Anchor.BottomLeft,
        Position = new Vector2(-80, DeviceScreen.UnitsHigh - height),
        Size = new Vector2(830, height),
    };
}
