using static Tarrowind.Bulwarth.UI.Scenery.Props;

namespace Tarrowind.Bulwarth.Start.Opening;

/// <summary>What a player sees first: their castle at peace, the commandant on his wall, and the button to play.</summary>
public sealed class OpeningScene : Canvas, IUpdate
{
    private const int Jumps = 4;

    /// <summary>Seconds of cheering before the player moves on. Short, since every start of the game waits for it.</summary>
    private const float CheerSeconds = 0.4f;

    private readonly Action leave;
    private readonly SceneObject picture;
    private readonly GameTitle title = new() { Position = new Vector2(333, 295) };
    private readonly BattleButton toBattle;
    private readonly Particles[] confetti =
        [Confetti(232, 150, 72), Confetti(434, 150, 108), Confetti(110, 190, 62), Confetti(556, 190, 118)];

    private LoadingControllerCastle currentCastlePicture;
    private bool wasHovered;

    /// <param name="leave">Called a moment after the player has pressed the button.</param>
    public OpeningScene(Action leave, int castle = 1)
    {
        this.leave = leave;
        AddComponent(new AudioController(Sounds.Music.Opening));
        // The extra parent makes positions count from the lower left corner instead of the middle of the canvas.
        Add(picture = new SceneObject
        {
            Children =
            [
                currentCastlePicture = new LoadingControllerCastle(castle),
                Put(Sprites.Opening.Chain, 270, 111), Put(Sprites.Opening.Chain, 396, 111),
                toBattle = new BattleButton(Cheer) { Words = Texts.OpeningPlay, Position = new Vector2(333, 48) },
                title,
                .. confetti,
            ],
        });
    }

    /// <summary>The castle shown.</summary>
    public int Castle => currentCastlePicture.Castle;

    /// <summary>Shows a spinner on the button, for a player who has pressed it before the game is ready.</summary>
    public void TellToWait() => toBattle.IsBusy = true;

    public void Show(int castle)
    {
        if (castle == Castle)
            return;
        currentCastlePicture.Destroy();
        currentCastlePicture = picture.Add(new LoadingControllerCastle(castle));
        currentCastlePicture.SiblingIndex = 0;
    }

    public void Update()
    {
        var isHovered = toBattle.State == ControlState.Hovered;
        if (isHovered && !wasHovered)
            currentCastlePicture.Commandant.Notice();
        wasHovered = isHovered;
    }

    private static Particles Confetti(float x, float y, float direction) =>
        new(Effects.Confetti) { Position = new Vector2(x, y), Direction = direction };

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
