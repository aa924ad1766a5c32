namespace Tarrowind.Engine.Text;

/// <summary>
/// Shows a text. Without a given size it is as large as its letters; where it is given a width, it breaks its lines there.
/// </summary>
public class Label : Widget
{
    private const float SmallestShrink = 0.5f, ShrinkStep = 0.05f;

    private static readonly TextStyle plain = new(12);

    private readonly List<Piece> pieces = [];
    private readonly TextLayout layout = new();
    private Phrase text;
    private TextStyle style = plain;
    private Color? color;
    private Align align = Align.Left;
    private float maxWidth = float.PositiveInfinity;
    private int maxLines;
    private bool shrinks, readsMarkup;

    /// <summary>The version of the terms that the words came from; 0 when the words are out of date.</summary>
    private int version;

    /// <summary>What the letters were laid out for, and how much smaller they had to become.</summary>
    private Vector2 room;
    private float shrink = 1;

    public Label() { }

    public Label(Phrase text) => this.text = text;

    public Phrase Text
    {
        get => text;
        set => Reword(ref text, value);
    }

    public TextStyle Style
    {
        get => style;
        set => Reword(ref style, value);
    }

    /// <summary>That of the style, unless it gets one of its own.</summary>
    public Color Color
    {
        get => color ?? style.Color;
        set => color = value;
    }

    /// <summary>Where the lines stand in the label, and to each other.</summary>
    public Align Align
    {
        get => align;
        set => Reword(ref align, value);
    }

    /// <summary>How wide it may become before its lines break, where no width is given.</summary>
    public float MaxWidth
    {
        get => maxWidth;
        set => Reword(ref maxWidth, value);
    }

    /// <summary>More text than fits into so many lines ends in an ellipsis. 0 for any number.</summary>
    public int MaxLines
    {
        get => maxLines;
        set => Reword(ref maxLines, value);
    }

    /// <summary>Letters become smaller, down to half their size, until all of the text fits.</summary>
    public bool Shrinks
    {
        get => shrinks;
        set => Reword(ref shrinks, value);
    }

    /// <summary>The text, not the values in it, may hold <see cref="Markup"/>. Never for what players write.</summary>
    public bool ReadsMarkup
    {
        get => readsMarkup;
        set => Reword(ref readsMarkup, value);
    }

    /// <summary>The upper left corner of the first line, in units of letters that have not shrunk.</summary>
    private Vector2 Top => align.Place(layout.Size, Size / shrink) + new Vector2(0, layout.Size.Y);

    /// <summary>
    /// The rectangles of its letters and gaps, in reading order and without blanks, in local units.
    /// </summary>
    public List<Rect> LetterPlaces()
    {
        LayOut(Size);
        var places = new TextLayout(knowsPlaces: true) { BeginsAtTheRight = layout.BeginsAtTheRight };
        places.Build(pieces, style, room.X / shrink, maxLines, align.X);
        var top = Top;
        return [.. places.Places().Select(place =>
            new Rect((top.X + place.X) * shrink, (top.Y - place.Top) * shrink, place.Width * shrink, place.Height * shrink))];
    }

    /// <summary>The language has changed, so the words are looked up again.</summary>
    internal void Reword()
    {
        version = 0;
        ContentChanged();
    }

    protected internal override float MeasureWidth()
    {
        LayOut(new Vector2(maxWidth, float.PositiveInfinity));
        return layout.Size.X * shrink;
    }

    protected internal override float MeasureHeight(float width)
    {
        LayOut(new Vector2(width, float.PositiveInfinity));
        return layout.Size.Y * shrink;
    }

    /// <summary>A crowded row leaves short texts, numbers above all, as they are, and long ones room for a word.</summary>
    protected internal override float MeasureLeastWidth() => MathF.Min(MeasureWidth(), style.Size * 5);

    protected internal override void Draw(Painter painter)
    {
        LayOut(Size);
        painter.World = Matrix3x2.CreateScale(shrink) * painter.World;
        var top = Top;
        if (style.OutlineWidth > 0)
        {
            if (style.Drop > 0)
                DrawOutline(painter, top - new Vector2(0, style.Drop));
            DrawOutline(painter, top);
        }

        for (var i = 0; i < layout.Letters.Count; i++)
        {
            var letters = layout.Letters[i];
            painter.Letters(letters.Glyphs, top, letters.Color is { } own ? own.WithAlpha(own.A * Color.A) : Color);
        }

        for (var i = 0; i < layout.Pictures.Count; i++)
        {
            var (picture, place) = layout.Pictures[i];
            painter.Sprite(picture, place with { X = top.X + place.X, Y = top.Y - place.Top }, Color.White.WithAlpha(Color.A));
        }
    }

    private void DrawOutline(Painter painter, Vector2 top)
    {
        var outline = style.Outline.WithAlpha(style.Outline.A * Color.A);
        for (var i = 0; i < layout.Letters.Count; i++)
            if (layout.Letters[i].HasOutline)
                painter.Letters(layout.Letters[i].Glyphs, top, outline, style.OutlineWidth);
    }

    private void Reword<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Reword();
    }

    private void LayOut(Vector2 wanted)
    {
        // Words are asked for on a stage; until then the label is empty.
        if (StageOrNone?.Library is not { } library)
            return;
        if (!shrinks)
            wanted.Y = float.PositiveInfinity;
        if (version == library.Terms.Version && HoldsFor(wanted))
            return;

        if (version != library.Terms.Version)
            AskForWords(library);
        room = wanted;
        shrink = 1;
        layout.Build(pieces, style, room.X, maxLines, align.X);
        while (shrinks && shrink > SmallestShrink && (layout.IsCut || layout.Size.Y * shrink > room.Y))
        {
            shrink -= ShrinkStep;
            layout.Build(pieces, style, room.X / shrink, maxLines, align.X);
        }
    }

    private void AskForWords(Library library)
    {
        version = library.Terms.Version;
        pieces.Clear();
        var pictures = new List<SpriteId>();
        var words = library.Terms.Say(readsMarkup ? Markup.LiteralValues(text) : text, style.Case, pictures);
        Markup.Read(words, pictures, style, readsMarkup, library.Art, pieces);
        layout.BeginsAtTheRight = text.IsKey && library.Terms.Language.TextInfo.IsRightToLeft;
    }

    /// <summary>Lines that fit break at the same places in any room between their own width and what they were given.</summary>
    private bool HoldsFor(Vector2 wanted) => wanted == room || shrink == 1 && !layout.IsCut
        && wanted.X <= room.X && layout.Size.X <= wanted.X && layout.Size.Y <= wanted.Y;
}
