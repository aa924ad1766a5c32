namespace Tarrowind.Engine.Interface;

/// <summary>What happens at the ends of a scroll view.</summary>
public enum ScrollEnds
{
    /// <summary>The content can be pulled past an end, with growing resistance, and springs back.</summary>
    Elastic,

    Hard,

    /// <summary>No limits: the owner keeps the content in sight.</summary>
    None,
}

/// <summary>
/// Shows a part of its content. The player scrolls it with the wheel, a flick or a drag, which may begin on a button. Content
/// that fits rests where its anchors put it.
/// </summary>
public partial class ScrollView : Widget, IBeforeLayout
{
    private Widget? content;
    private Anchor hung = Anchor.Center;
    private bool horizontal, vertical = true, canScroll = true;

    /// <summary>
    /// The content's exact offset, and that offset rounded to whole pixels. The content is placed at the rounded one, or its
    /// letters and lines would shimmer as it moves.
    /// </summary>
    private Vector2 offset, placed;

    private (Vector2 Offset, Vector2 Content, Vector2 View) told;

    public ScrollView()
    {
        Clips = true;
        IsHitTarget = true;
    }

    /// <summary>
    /// Raised when the content has moved, or when the content or the view has changed size. At most once per frame, and not for
    /// changes that listeners make.
    /// </summary>
    public event Action? Changed;

    /// <summary>
    /// What is scrolled. Unless the content has anchors of its own, it fills the view in the direction that doesn't scroll.
    /// </summary>
    public Widget Content
    {
        get => content ?? throw new InvalidOperationException($"{this} has no content.");
        init
        {
            content = Add(value);
            Hang();
        }
    }

    public bool Horizontal
    {
        get => horizontal;
        set
        {
            horizontal = value;
            Hang();
        }
    }

    public bool Vertical
    {
        get => vertical;
        set
        {
            vertical = value;
            Hang();
        }
    }

    public ScrollEnds Ends { get; set; }

    /// <summary>False: the content stays where it is, even beyond an end, until code moves it.</summary>
    public bool CanScroll
    {
        get => canScroll;
        set
        {
            canScroll = value;
            Stop();
        }
    }

    /// <summary>How far the content has moved from where its anchors put it. Can be set at any time.</summary>
    public virtual Vector2 Offset
    {
        get => Content.Position == placed ? offset : Content.Position;
        set
        {
            offset = value;
            Content.Position = placed = new Vector2(ToPixels(value.X), ToPixels(value.Y));
        }
    }

    /// <summary>Units per second. Setting it gives the content a push.</summary>
    public Vector2 Velocity
    {
        get => velocity;
        set
        {
            velocity = value;
            glide = Vector2.Zero;
        }
    }

    /// <summary>
    /// How far it is scrolled, as fractions: (0, 0) shows the lower left corner of the content, (0, 1) the upper left one.
    /// Content that fits counts as scrolled to the end.
    /// </summary>
    public Vector2 Part
    {
        get
        {
            var offset = Offset;
            var (least, most) = Limits();
            return new Vector2(PartOf(0), PartOf(1));

            float PartOf(int axis) =>
                most[axis] > least[axis] ? (most[axis] - offset[axis]) / (most[axis] - least[axis]) : 1 - Content.Pivot[axis];
        }
        set
        {
            var (least, most) = Limits();
            Offset = most - (most - least) * value;
        }
    }

    /// <summary>Whether the content is on its way to where <see cref="GlideTo"/> or the wheel has sent it.</summary>
    public bool IsGliding => glide != Vector2.Zero;

    public virtual Vector2 ContentSize => Content.Size;

    void IBeforeLayout.BeforeLayout()
    {
        if (told == (Offset, ContentSize, Size))
            return;
        Changed?.Invoke();
        told = (Offset, ContentSize, Size);
    }

    public void Stop() => Velocity = Vector2.Zero;

    /// <summary>Sends the content to another offset, quickly and smoothly.</summary>
    public void GlideTo(Vector2 offset) => glide = Inside(offset) - Offset;

    public virtual void GlideToStart() => GlideTo(Vector2.Zero);

    /// <summary>Whether the middle of this part of the content is in sight.</summary>
    public bool Shows(Widget part) => Area.Contains(FromScreen(part.ToScreen(part.Size / 2)));

    /// <summary>Scrolls just far enough to bring all of this part of the content into sight.</summary>
    public void Reveal(Widget part)
    {
        var low = FromScreen(part.ToScreen(Vector2.Zero));
        var high = FromScreen(part.ToScreen(part.Size));
        GlideTo(Offset + Vector2.Max(-low, Vector2.Zero) + Vector2.Min(Size - high, Vector2.Zero));
    }

    /// <summary>Scroll views can shrink to nothing.</summary>
    protected internal override float MeasureLeastWidth() => 0;

    protected internal override float MeasureLeastHeight(float width) => 0;

    /// <summary>The range of offsets that leave no gap at the ends of the content.</summary>
    protected internal virtual (Vector2 Least, Vector2 Most) Limits()
    {
        var view = Size;
        var size = ContentSize;
        var anchor = Content.Anchor;
        var rest = view * Vector2.Lerp(anchor.Min, anchor.Max, anchor.Pivot) - size * anchor.Pivot;
        var room = view - size;
        return (new Vector2(room.X < 0 ? room.X - rest.X : 0, room.Y < 0 ? room.Y - rest.Y : 0),
            new Vector2(room.X < 0 ? -rest.X : 0, room.Y < 0 ? -rest.Y : 0));
    }

    protected float ToPixels(float offset)
    {
        var step = StageOrNone?.Screen.Step ?? 1;
        return MathF.Round(offset * step) / step;
    }

    protected Vector2 Inside(Vector2 offset)
    {
        var (least, most) = Limits();
        return Vector2.Clamp(offset, least, most);
    }

    private void Hang()
    {
        if (content == null || content.Anchor != hung)
            return;
        content.Anchor = hung = horizontal ? vertical ? Anchor.TopLeft : Anchor.FillLeft : Anchor.FillTop;
    }
}
