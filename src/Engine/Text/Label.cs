namespace Tarrowind.Engine.Text;

/// <summary>
/// Shows a text. Without a given size it is as large as its letters; if it's given a width, lines break there.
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

    /// <summary>The <see cref="Terms.Version"/> of the text that is shown; 0 if it must be looked up again.</summary>
    private int version;

    /// <summary>The size for which the text was laid out, and the factor by which its letters had to shrink.</summary>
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

    /// <summary>The style's colour, unless another one is set.</summary>
    public Color Color
    {
        get => color ?? style.Color;
        set => color = value;
    }

    /// <summary>Aligns the text in the label, and its lines with each other.</summary>
    public Align Align
    {
        get => align;
        set => Reword(ref align, value);
    }

    /// <summary>The width at which lines break if the label isn't given one.</summary>
    public float MaxWidth
    {
        get => maxWidth;
        set => Reword(ref maxWidth, value);
    }

    /// <summary>Most lines to show: a longer text ends in an ellipsis. 0 for no limit.</summary>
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

    /// <summary>Reads <see cref="Markup"/> in the text, but not in literal values. Never use it for what players write.</summary>
    public bool ReadsMarkup
    {
        get => readsMarkup;
        set => Reword(ref readsMarkup, value);
    }

    /// <summary>The text's upper left corner, in units that shrink with the letters.</summary>
    private Vector2 Top => align.Place(layout.Size, Size / shrink) + new Vector2(0, layout.Size.Y);

    /// <summary>
    /// The rectangles of its letters, pictures and gaps, but not of whitespace, in reading order and local units.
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

    /// <summary>Makes the label look its text up again, as after a change of language.</summary>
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

    /// <summary>In a crowded row, short texts such as numbers keep their width, and long ones keep room for a word.</summary>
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
        // The stage has the texts: until the label is on one, it stays empty.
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

    /// <summary>
    /// Whether the layout can stay: from its own width up to <see cref="room"/>, lines break in the same places.
    /// </summary>
    private bool HoldsFor(Vector2 wanted) => wanted == room || shrink == 1 && !layout.IsCut
        && wanted.X <= room.X && layout.Size.X <= wanted.X && layout.Size.Y <= wanted.Y;
}
