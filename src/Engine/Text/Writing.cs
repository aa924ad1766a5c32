namespace Tarrowind.Engine.Text;

/// <summary>
/// The text inside a field, with its caret and selection. If it's too large for the field, it scrolls so that the caret stays
/// in sight.
/// </summary>
internal sealed class Writing : Widget
{
    private const float CaretWidth = 1.5f, BlinkSeconds = 0.53f, SelectionStrength = 0.3f;

    private readonly Draft draft;
    private readonly TextLayout layout = new(knowsPlaces: true);
    private readonly List<Piece> pieces = [];
    private readonly List<Rect> covered = [];

    /// <summary>The values that the current layout was made from.</summary>
    private (string Text, int Caret, string Composition, TextStyle Style, Vector2 Size, bool IsEdited) laid;

    /// <summary>From the widget's upper left corner to the text's, with y down.</summary>
    private Vector2 shift;
    private Rect caret;
    private double lastMove;

    public Writing(Draft draft)
    {
        this.draft = draft;
        Anchor = Anchor.Fill;
    }

    public TextStyle Style { get; set; } = new(13);

    /// <summary>Position of a text that is smaller than the field.</summary>
    public Align Align { get; set; } = Align.Left;

    /// <summary>Colour of the caret and, fainter, of the selection.</summary>
    public Color Accent { get; set; } = Color.Hex(0x2196EF);

    public bool IsEdited { get; set; }

    /// <summary>What an input method is about to type at the caret.</summary>
    public string Composition { get; set; } = "";

    /// <summary>The caret's rectangle, in local units.</summary>
    public Rect Caret
    {
        get
        {
            LayOut();
            return caret;
        }
    }

    /// <summary>Whether the text runs from right to left at the caret.</summary>
    public bool IsRightToLeft
    {
        get
        {
            LayOut();
            return layout.IsRightToLeft(draft.Caret);
        }
    }

    /// <summary>Call after a change of text, style or composition, as the size may be different.</summary>
    public void Renew() => ContentChanged();

    /// <summary>The position in the text that is nearest to a point.</summary>
    public int PlaceAt(Vector2 local)
    {
        LayOut();
        return Math.Min(layout.CharacterAt(new Vector2(local.X, Height - local.Y) - shift), draft.Text.Length);
    }

    /// <summary>The position this many lines below the caret.</summary>
    public int PlaceBelow(int lines) => PlaceAt(Caret.Center - new Vector2(0, lines * caret.Height));

    /// <summary>The first or the last position in the caret's line.</summary>
    public int EdgeOfLine(bool last) => PlaceAt(new Vector2(last == IsRightToLeft ? -1e6f : 1e6f, Caret.Center.Y));

    protected internal override float MeasureHeight(float width)
    {
        Build(width);
        laid = default;
        return layout.Size.Y;
    }

    protected internal override void Draw(Painter painter)
    {
        LayOut();
        // Leaves room for the caret, which may be at the very edge.
        painter.BeginClip(Area.Grow(CaretWidth));
        if (IsEdited && draft.Start != draft.End)
            Cover(painter, draft.Start, draft.End, Accent.WithAlpha(Accent.A * SelectionStrength), float.PositiveInfinity);
        if (Composition.Length > 0)
            Cover(painter, draft.Caret, draft.Caret + Composition.Length, Style.Color, 1);

        var top = new Vector2(shift.X, Height - shift.Y);
        for (var i = 0; i < layout.Letters.Count; i++)
            painter.Letters(layout.Letters[i].Glyphs, top, Style.Color);
        if (IsEdited && (Stage.Clock.RealNow - lastMove) % (2 * BlinkSeconds) < BlinkSeconds)
            painter.Fill(caret, Accent);
        painter.EndClip();
    }

    private void LayOut()
    {
        var now = (draft.Text, draft.Caret, Composition, Style, Size, IsEdited);
        if (now == laid)
            return;

        laid = now;
        lastMove = Stage.Clock.RealNow;
        Build(Size.X);
        var place = layout.CaretAt(draft.Caret + Composition.Length);
        var end = layout.CaretAt(draft.Text.Length + Composition.Length);
        // Spaces at the end have no width in a layout, but the caret stands behind them.
        shift = new Vector2(
            Shift(shift.X, Size.X, MathF.Max(layout.Size.X, end.X), Align.X, place.X, place.X),
            Shift(shift.Y, Size.Y, layout.Size.Y, 1 - Align.Y, place.Y, place.Top));
        caret = ToLocal(new Rect(place.X - CaretWidth / 4, place.Y, CaretWidth, place.Height));
    }

    private void Build(float width)
    {
        pieces.Clear();
        // Without the zero-width space, the caret would have no position in an empty text or an empty last line.
        pieces.Add(Piece.Letters(draft.Text.Insert(draft.Caret, Composition) + "\u200B", Style));
        layout.Build(pieces, Style, draft.IsMultiline ? width : float.PositiveInfinity, 0, 0);
    }

    /// <summary>Where the text begins along an axis: aligned if it fits, else scrolled no further than the caret needs.</summary>
    private float Shift(float before, float room, float length, float align, float caretStart, float caretEnd)
    {
        if (length <= room)
            return (room - length) * align;
        return IsEdited ? Math.Clamp(MathF.Min(MathF.Max(before, -caretStart), room - caretEnd), room - length, 0) : 0;
    }

    private void Cover(Painter painter, int start, int end, Color color, float height)
    {
        covered.Clear();
        layout.Cover(start, end, covered);
        for (var i = 0; i < covered.Count; i++)
        {
            var area = ToLocal(covered[i]);
            painter.Fill(area with { Height = MathF.Min(height, area.Height) }, color);
        }
    }

    private Rect ToLocal(in Rect area) => area with { X = area.X + shift.X, Y = Height - shift.Y - area.Top };
}
