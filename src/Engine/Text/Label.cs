using System.Numerics;
using Tarrowind.Engine.Drawing;
using Tarrowind.Engine.Interface;

namespace Tarrowind.Engine.Text;

/// <summary>
/// Shows a text. Without a given size it is as large as its letters; where it is given a width, it breaks its lines there.
/// </summary>
public class Label : Widget
{
    private const float SmallestShrink = 0.5f, ShrinkStep = 0.05f;

    private static readonly TextStyle plain = new(12);

    private readonly TextLayout layout = new();
    private Phrase text;
    private TextStyle style = plain;
    private Color? color;
    private Align align = Align.Left;
    private float maxWidth = float.PositiveInfinity;
    private int maxLines;
    private bool shrinks;

    private Vector2 laidRoom = new(float.NaN);
    private float naturalWidth = float.NaN;
    private float shrink = 1;

    public Label() { }

    public Label(Phrase text) => this.text = text;

    public Phrase Text
    {
        get => text;
        set => Change(ref text, value);
    }

    public TextStyle Style
    {
        get => style;
        set => Change(ref style, value);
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
        set => Change(ref align, value);
    }

    /// <summary>How wide it may become before lines break, where no width is given.</summary>
    public float MaxWidth
    {
        get => maxWidth;
        set => Change(ref maxWidth, value);
    }

    /// <summary>More text than fits into so many lines ends in an ellipsis. 0 for any number.</summary>
    public int MaxLines
    {
        get => maxLines;
        set => Change(ref maxLines, value);
    }

    /// <summary>Letters become smaller, down to half their size, until all of the text fits.</summary>
    public bool Shrinks
    {
        get => shrinks;
        set => Change(ref shrinks, value);
    }

    protected internal override float MeasureWidth()
    {
        if (float.IsNaN(naturalWidth))
        {
            LayOut(new Vector2(maxWidth, float.PositiveInfinity));
            naturalWidth = layout.Size.X;
        }

        return naturalWidth;
    }

    protected internal override float MeasureHeight(float width)
    {
        LayOut(new Vector2(width, float.PositiveInfinity));
        return layout.Size.Y * shrink;
    }

    /// <summary>Words can always break.</summary>
    protected internal override float MeasureLeastWidth() => 0;

    protected internal override void Draw(Painter painter)
    {
        var room = Size;
        LayOut(room);
        if (layout.Letters is not { } letters)
            return;

        var corner = align.Place(layout.Size * shrink, room);
        if (shrink < 1)
            painter.World = Matrix3x2.CreateScale(shrink) * painter.World;
        var top = new Vector2(corner.X / shrink, corner.Y / shrink + layout.Size.Y);
        painter.Letters(letters, top, Color, style.Outline, style.OutlineWidth);
    }

    private new void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        laidRoom = new Vector2(float.NaN);
        naturalWidth = float.NaN;
        ContentChanged();
    }

    private void LayOut(Vector2 room)
    {
        if (!shrinks)
            room.Y = float.PositiveInfinity;
        if (room == laidRoom)
            return;

        laidRoom = room;
        shrink = 1;
        var words = StageOrNone?.Library.Terms.Say(text) ?? text.Text;
        layout.Build(words, style, room.X, maxLines, align.X);
        while (shrinks && shrink > SmallestShrink && (layout.IsCut || layout.Size.Y * shrink > room.Y))
        {
            shrink -= ShrinkStep;
            layout.Build(words, style, room.X / shrink, maxLines, align.X);
        }
    }
}
