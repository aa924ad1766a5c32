namespace Tarrowind.Bulwarth.Tutorial;

/// <summary>The steward steps in and says something. A tap anywhere continues.</summary>
public sealed class AlertTutorialPanel : TutorialPanel
{
    private const float StewardX = 86, SlideSeconds = 0.35f, ShortestLine = 290;

    private static readonly Rect stewardArea = new(14, 0, 164, 196), bubbleArea = new(206, 15, 440, 92);

    private readonly Action completed;
    private readonly SceneObject stage, steward;
    private readonly Picture goOn = new(Sprites.Tutorial.GoOn) { Floating = true, Anchor = Anchor.BottomRight.Astride };

    /// <summary>Replaces the steward where he or his bubble would hide the subject.</summary>
    private readonly SpeechPlate plate;

    private readonly Picture bubble;
    private readonly Label text;

    /// <param name="focus">What the steward speaks about; null if that has no place on the screen.</param>
    public AlertTutorialPanel(TutorialStep step, TargetFingerPointTutorial? focus, Action completed)
        : base(step, focus is { } subject ? [subject] : [], darkness: focus == null ? 0.38f : 0.5f)
    {
        this.completed = completed;
        var words = Phrase.Of(step.LocalizationKey);
        steward = new SceneObject
        {
            Position = new Vector2(-StewardX, -5),
            Children = [new Picture(Sprites.Tutorial.Steward) { StandsOnOrigin = true, Components = [new Swaying(1.2f, 3.2f)] }],
        };
        bubble = new Picture(Sprites.Tutorial.Bubble)
        {
            Anchor = Anchor.BottomLeft, Position = new Vector2(bubbleArea.X, bubbleArea.Y), Size = bubbleArea.Size,
            Children =
            [
                new Picture(Sprites.Tutorial.BubbleTail)
                {
                    Anchor = Anchor.BottomLeft, StandsOnOrigin = true, Position = new Vector2(0, 36),
                },
                text = new Label(words)
                {
                    Anchor = Anchor.Left, Position = new Vector2(22, 1), MaxWidth = bubbleArea.Width - 68,
                    Style = new TextStyle(19, Weight.Black) { Color = Theme.Ink },
                },
            ],
        };
        Children = [stage = new SceneObject { Children = [steward, bubble] }, plate = new SpeechPlate(words, roomAtTheEnd: 26)];
    }

    /// <summary>Whether the steward himself is shown, not only his words beside a medallion.</summary>
    public bool HasSteward => stage.Active;

    protected override void OnCreated()
    {
        base.OnCreated();
        SpeechPlate.EvenOutLines(text, ShortestLine);
        steward.SlideToX(StewardX, SlideSeconds).With(Ease.OutBack).InRealTime();
        bubble.Scale = new Vector2(0.85f);
        bubble.ScaleTo(1, SlideSeconds).With(Ease.OutBack).InRealTime();
    }

    protected override void Arrange()
    {
        const float Distance = 4;
        stage.Active = IsClear(stewardArea, Distance) && IsClear(bubbleArea, Distance);
        plate.Active = !stage.Active;

        // He ends at the waist, so he stands on the edge of the window, however tall that is.
        stage.Position = new Vector2(0, GetUpwards<Canvas>()!.Visible.Y);
        if (plate.Active)
            Place(plate);

        Widget paper = stage.Active ? bubble : plate.Paper;
        if (goOn.Parent != paper)
            paper.Add(goOn);
        goOn.Active = IsReady;
        goOn.Position = new Vector2(-24 + 3 * Stage.Clock.Swing(seconds: 0.9f), 20);
    }

    protected override void OnClicked()
    {
        if (!IsReady)
            return;

        Stage.Sound.Play(Sounds.Tap);
        completed();
    }
}
