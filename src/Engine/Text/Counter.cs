/*
 * Draws a prefix, a number and a suffix from a list of single-character layouts. The setters empty
 * that list through Recount when a value really changes, and Write fills it again when the widget
 * is next measured or drawn. An empty list means that the layouts are out of date, so whatever
 * changes the text or the style must clear it.
 */
using System.Globalization;

namespace Tarrowind.Engine.Text;

/// <summary>
/// Shows a number that keeps changing. Each character is laid out only once per style, so that counting leaves nothing to the
/// garbage collector.
/// </summary>
public sealed class Counter(TextStyle style) : Widget
{
    /// <summary>
    /// Enough for the longest int, -2147483648, so that TryFormat always has room.
    /// </summary>
    private const int LongestNumber = 11;

    private readonly List<TextLayout> signs = [];
    private string before = "", after = "";
    private TextStyle style = style;
    private int number;

    public int Number
    {
        get => number;
        set => Recount(ref number, value);
    }

    public string Before
    {
        get => before;
        set => Recount(ref before, value);
    }

    public string After
    {
        get => after;
        set => Recount(ref after, value);
    }

    public TextStyle Style
    {
        get => style;
        set => Recount(ref style, value);
    }

    protected internal override float MeasureWidth()
    {
        Write();
        // Each sign adds one spacing, but gaps lie only between signs: three signs have two.
        var width = -style.Spacing;
        for (var i = 0; i < signs.Count; i++)
            width += signs[i].Size.X + style.Spacing;
        return width;
    }

    protected internal override float MeasureHeight(float width) => style.Size * style.LineSpacing;

    protected internal override void Draw(Painter painter)
    {
        Write();
        var top = new Vector2(0, Height);
        // Later passes cover earlier ones: first the dropped outline, then the outline, then the
        // letters themselves.
        if (style.OutlineWidth > 0)
        {
            if (style.Drop > 0)
                Draw(painter, top - new Vector2(0, style.Drop), style.Outline, style.OutlineWidth);
            Draw(painter, top, style.Outline, style.OutlineWidth);
        }

        Draw(painter, top, style.Color, 0);
    }

    private void Draw(Painter painter, Vector2 top, Color color, float outline)
    {
        for (var i = 0; i < signs.Count; i++)
        {
            // The position is this method's own copy, so each pass starts at the left edge again.
            painter.Letters(signs[i].Letters[0].Glyphs, top, color, outline);
            top.X += signs[i].Size.X + style.Spacing;
        }
    }

    private void Recount<T>(ref T field, T value)
    {
        // Setting an equal value keeps the layouts and reports no change.
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        signs.Clear();
        ContentChanged();
    }

    private void Write()
    {
        if (signs.Count > 0)
            return;
        Span<char> digits = stackalloc char[LongestNumber];
        number.TryFormat(digits, out var length, provider: CultureInfo.InvariantCulture);
        Write(before);
        Write(digits[..length]);
        Write(after);
    }

    private void Write(ReadOnlySpan<char> characters)
    {
        foreach (var character in characters)
            signs.Add(Fonts.LayOut(character, style));
    }
}
