namespace Tarrowind.GameCore.Ui.Kit;

/// <summary>Turns while something is under way, even while the game is paused.</summary>
public sealed class Spinner : Widget, IUpdate
{
    private const float SecondsPerTurn = 0.6f;
    private const int Dots = 8;

    private readonly Picture dots = new(Sprites.Kit.Spinner) { Anchor = Anchor.Fill, Tint = Color.Hex(0xD8433B) };

    public Spinner() => Add(dots);

    public Color Tint
    {
        get => dots.Tint;
        set => dots.Tint = value;
    }

    /// <summary>Jumps from dot to dot, as a smooth turn would only blur them.</summary>
    public void Update()
    {
        var turns = Stage.Clock.RealNow / SecondsPerTurn % 1;
        dots.Rotation = -360f / Dots * (int)(turns * Dots);
    }
}
