/*
 * Picks the particle effect for a castle by its number and wraps it in a new object, centred on
 * the screen, at each call; the effect descriptions are shared.
 */
namespace Tarrowind.Bulwarth.UI.Scenery;

/// <summary>The snow or sand in the air over a castle and its town.</summary>
internal static class Weather
{
    /// <summary>
    /// Must stay above the effects: static fields are initialised in textual order, and both read
    /// it. As first and last colour it lets particles fade in and out instead of popping.
    /// </summary>
    private static readonly Color unseen = Color.White.WithAlpha(0);

    private static readonly Effect snow = new(Sprites.Effects.Flake)
    {
        Rate = 5, Loops = true, Area = new Vector2(830, DeviceScreen.UnitsHigh),
        Life = (5, 8), Speed = (14, 26), Direction = 262, Spread = 20, Sway = 9, Turn = (0, 360), Spin = (-40, 40),
        Size = (0.5f, 1), ColorOverLife = [unseen, Color.White, Color.White, unseen],
    };

    private static readonly Effect sand = new(Sprites.Effects.Gust)
    {
        Rate = 2, Loops = true, Area = new Vector2(830, DeviceScreen.UnitsHigh - 60),
        Life = (2.5f, 4), Speed = (50, 100), Direction = 2, Spread = 6,
        Size = (0.6f, 1.2f), ColorOverLife = [unseen, Color.White, unseen],
    };

    /// <summary>Empty for the first castle.</summary>
    public static SceneObject Over(int castle)
    {
        var middle = new Vector2(DeviceScreen.UnitsWide, DeviceScreen.UnitsHigh) / 2;
        // Other castles get an empty object rather than null, so the result can be used without a
        // check.
        return castle switch
        {
            2 => new Particles(snow) { Position = middle },
            3 => new Particles(sand) { Position = middle },
            _ => new SceneObject(),
        };
    }
}
