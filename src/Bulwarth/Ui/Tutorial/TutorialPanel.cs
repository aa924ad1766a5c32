namespace Tarrowind.Bulwarth.Tutorial;

/// <summary>
/// The overlay of one step: darkens the scene except for what the step is about, and keeps all taps and keys from the scene.
/// </summary>
public abstract class TutorialPanel : Clickable, IUpdate, IBackPressListener
{
    /// <summary>Seconds for which taps don't count, as they were meant for the game.</summary>
    public const float TapDelay = 0.5f;

    private const float FadeSeconds = 0.18f, BoxCorner = 14;

    /// <summary>A hole closes in on its target from this far.</summary>
    private const float IrisWidth = 46, IrisSeconds = 0.35f;

    private readonly TargetFingerPointTutorial[] targets;
    private readonly Rect[] holes;
    private readonly Color shade;
    private float age;

    protected TutorialPanel(TutorialStep step, TargetFingerPointTutorial[] targets, float darkness)
    {
        Step = step;
        this.targets = targets;
        holes = new Rect[targets.Length];
        shade = Theme.Blocker.WithAlpha(darkness);
        Anchor = Anchor.Fill;
        HitShape = static _ => true;
        Alpha = 0;
        AddComponent(new BackPressListening(this));
    }

    public TutorialStep Step { get; }

    /// <summary>The lit areas, in this overlay's units.</summary>
    public IReadOnlyList<Rect> Holes => holes;

    /// <summary>Whether taps count yet.</summary>
    protected bool IsReady => age >= TapDelay && IsHitTestVisible;

    /// <summary>Lets taps through at once, while the overlay fades away.</summary>
    public void Leave()
    {
        IsHitTestVisible = false;
        this.KillTweens();
        this.FadeTo(0, FadeSeconds).InRealTime().OnEnd(Destroy);
    }

    public void Update()
    {
        // A target may vanish with its step. The holes then stay where they were.
        if (!IsHitTestVisible)
            return;

        age += Stage.Clock.RealDelta;
        for (var i = 0; i < targets.Length; i++)
            holes[i] = targets[i].SeenFrom(this);
        Arrange();
    }

    /// <summary>The back key must neither close the screen that the step is about nor open one over it.</summary>
    public bool OnBackPress() => IsHitTestVisible;

    /// <summary>Positions what the overlay shows. Called each frame, as the targets may still be moving into place.</summary>
    protected abstract void Arrange();

    /// <summary>Whether the rectangle is at least this far from everything that is lit.</summary>
    protected bool IsClear(Rect area, float distance)
    {
        foreach (var hole in holes)
            if (hole.X - distance < area.Right && area.X < hole.Right + distance
                && hole.Y - distance < area.Top && area.Y < hole.Top + distance)
                return false;
        return true;
    }

    /// <summary>
    /// Moves the plate to the first free place: the middle of the upper or lower edge, then a corner. The lower corners come
    /// last, because they have buttons.
    /// </summary>
    protected void Place(SpeechPlate plate)
    {
        const float Edge = 14, Distance = 10;
        var size = plate.Size;
        var low = Edge;
        var high = Height - Edge - size.Y;
        var left = Edge;
        var middle = (Width - size.X) / 2;
        var right = Width - Edge - size.X;
        var isLowFirst = holes.Length == 0 || holes[0].Center.Y > Height / 2;
        foreach (var (x, y) in (ReadOnlySpan<(float, float)>)
            [(middle, isLowFirst ? low : high), (middle, isLowFirst ? high : low), (left, high), (right, high), (right, low), (left, low)])
        {
            if (!IsClear(new Rect(x, y, size.X, size.Y), Distance))
                continue;

            plate.Position = new Vector2(x, y);
            return;
        }
    }

    protected override void OnCreated()
    {
        Stage.Input.SetFocus(null);
        Tooltip.HideAll(Stage);
        Stage.Sound.Play(Sounds.PanelOpen);
        this.FadeTo(1, FadeSeconds).InRealTime();
        Update();
    }

    protected override void Draw(Painter painter)
    {
        var iris = IrisWidth * (1 - Ease.OutCubic.Apply(MathF.Min(age / IrisSeconds, 1)));
        foreach (var hole in holes)
            painter.BeginHole(hole.Grow(iris), Corner(hole) + iris);
        painter.Fill(GetUpwards<Canvas>()!.Visible, shade);
        for (var i = 0; i < holes.Length; i++)
            painter.EndClip();

        var glow = Theme.Gold.WithAlpha(0.3f + 0.12f * Stage.Clock.Swing(seconds: 1.2f));
        foreach (var hole in holes)
        {
            // Holes that overlap get one rim around both.
            var clips = 0;
            foreach (var other in holes)
            {
                if (other == hole)
                    continue;
                painter.BeginHole(other.Grow(iris), Corner(other) + iris);
                clips++;
            }

            var rim = hole.Grow(iris);
            var corner = Corner(hole) + iris;
            painter.Outline(rim.Grow(4), glow, corner + 4, width: 9);
            painter.Outline(rim, Theme.Outline, corner, width: 5.4f);
            painter.Outline(rim, Theme.Gold, corner, width: 3);
            while (clips-- > 0)
                painter.EndClip();
        }
    }

    private static float Corner(Rect hole) => MathF.Abs(hole.Width - hole.Height) < 1 ? hole.Width / 2 : BoxCorner;
}
