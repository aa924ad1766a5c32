namespace Tarrowind.GameCore.Ui.Kit;

/// <summary>Effects for <see cref="Particles"/>, in the interface as well as in the world.</summary>
public static class Effects
{
    /// <summary>From a chimney, a ruin or a fire.</summary>
    public static readonly Effect Smoke = new(Sprites.Effects.Puff)
    {
        Rate = 2.5f, Loops = true, Area = new Vector2(4, 0),
        Life = (2.2f, 3.2f), Speed = (13, 20), Spread = 24, Drag = 0.2f, Turn = (0, 360), Spin = (-25, 25),
        Size = (0.5f, 0.75f), SizeOverLife = [0.35f, 1, 1.4f, 1.7f],
        ColorOverLife = [Fading(0), Fading(0.75f), Fading(0.45f), Fading(0)],
    };

    /// <summary>Where something heavy lands or breaks, and under running feet.</summary>
    public static readonly Effect Dust = new(Sprites.Effects.Puff)
    {
        Burst = 9, Area = new Vector2(18, 2),
        Life = (0.4f, 0.7f), Speed = (25, 70), Spread = 170, Gravity = -20, Drag = 5, Turn = (0, 360), Spin = (-60, 60),
        Size = (0.35f, 0.7f), SizeOverLife = [0.4f, 1, 1.1f, 0.9f], Tints = [Color.Hex(0xF3E6CC), Color.Hex(0xE4CFA8)],
        ColorOverLife = [Color.White, Color.White, Fading(0)],
    };

    /// <summary>For a place where something good has happened.</summary>
    public static readonly Effect Sparkles = new(Sprites.Effects.Spark, Sprites.Effects.Spark, Sprites.Effects.Twinkle)
    {
        Burst = 14, Area = new Vector2(10, 10),
        Life = (0.45f, 0.9f), Speed = (40, 130), Drag = 4, Turn = (-20, 20), Spin = (-90, 90),
        Size = (0.5f, 1.1f), SizeOverLife = [0.3f, 1, 0.8f, 0],
    };

    /// <summary>Above a fire.</summary>
    public static readonly Effect Embers = new(Sprites.Effects.Ember)
    {
        Rate = 9, Loops = true, Area = new Vector2(24, 4),
        Life = (0.9f, 1.8f), Speed = (18, 45), Spread = 50, Gravity = 12, Drag = 0.5f,
        Size = (0.35f, 0.75f), SizeOverLife = [0.5f, 1, 0.7f, 0.2f],
        ColorOverLife = [Color.White, Color.White, Color.Hex(0xFFB0A0), Color.Hex(0xD06A70, 0)],
    };

    /// <summary>For a victory or a prize. Give it a direction when it is shot from the side.</summary>
    public static readonly Effect Confetti = new(Sprites.Effects.Scrap, Sprites.Effects.Scrap, Sprites.Effects.Streamer)
    {
        Burst = 80,
        Life = (3.5f, 5.5f), Speed = (200, 580), Spread = 52, Gravity = -160, Drag = 1.5f, Sway = 90,
        Turn = (0, 360), Spin = (-400, 400), Tumble = (0.6f, 1.6f),
        Tints =
        [
            Color.Hex(0xF03822), Color.Hex(0xFFC93C), Color.Hex(0x5CB85C),
            Color.Hex(0x4AA3FF), Color.Hex(0xB26BFF), Color.Hex(0xFFF9EC),
        ],
        ColorOverLife = [Color.White, Color.White, Color.White, Color.White, Fading(0)],
    };

    /// <summary>Gold that is won.</summary>
    public static readonly Effect Coins = new(Sprites.Effects.Coin)
    {
        Burst = 12, Area = new Vector2(12, 4),
        Life = (0.9f, 1.2f), Speed = (120, 210), Spread = 60, Gravity = -420,
        Turn = (-20, 20), Spin = (-90, 90), Tumble = (0.8f, 1.6f),
        Size = (0.7f, 1), ColorOverLife = [Color.White, Color.White, Color.White, Fading(0)],
    };

    private static Color Fading(float alpha) => Color.White.WithAlpha(alpha);
}
