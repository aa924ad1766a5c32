namespace Tarrowind.Bulwarth.Start.Opening;

/// <summary>What a player sees first: the castle at peace, the commandant on his wall, and the way into battle.</summary>
public sealed partial class OpeningScene : Canvas, IUpdate
{
    private const int Jumps = 4;

    /// <summary>From the horn until the curtain falls. Short, since every start of the game waits for it.</summary>
    private const float CheerSeconds = 0.4f;

    private readonly Action leave;
    private bool wasHovered;

    public void Update()
    {
        var isHovered = toBattle.State == ControlState.Hovered;
        if (isHovered && !wasHovered)
            commandant.Notice();
        wasHovered = isHovered;
    }

    /// <summary>Confetti and cheers before the scene closes.</summary>
    private void Cheer()
    {
        Stage.Sound.Play(Sounds.WaveHorn);
        Stage.Sound.Play(Sounds.Cheer);
        foreach (var shot in confetti)
            shot.Play();
        title.Wave();
        foreach (var figure in All<Figure>())
        {
            figure.Play("cheer", loop: false);
            for (var i = 1; i < Jumps; i++)
                figure.Queue("cheer", loop: false);
            figure.Queue("idle", loop: true);
        }

        foreach (var bouncing in All<Bouncing>())
            bouncing.Bounce(Jumps);
        this.Later(CheerSeconds, leave);
    }
}
