namespace Tarrowind.Engine.Text;

/// <summary>
/// The text inside a field, with its caret and selection. Where the field is too small for all of it, it moves so that the
/// caret stays in sight.
/// </summary>
internal sealed class Writing : Widget
{
    private const float CaretWidth = 1.5f, BlinkSeconds = 0.53f, SelectionStrength = 0.3f;

    private readonly Draft draft;
    private readonly TextLayout layout = new(knowsPlaces: true);
    private readonly List<Piece> pieces = [];
    private readonly List<Rect> covered = [];

    /// <summary>All that the layout depends on, as it was when the text was laid out.</summary>
    private (string Text, int Caret, string Composition, TextStyle Style, Vector2 Size, bool IsEdited) laid;

    /// <summary>From the upper left corner to that of the text, y down.</summary>
    private Vector2 shift;
    private Rect caret;
    private double lastMove;

    public Writing(Draft draft)
    {
        this.draft = draft;
        Anchor = Anchor.Fill;
    }

    public TextStyle Style { get; set; } = new(13);

    /// <summary>Where a text stands that leaves room.</summary>
    public Align Align { get; set; } = Align.Left;

    /// <summary>Of the caret, and fainter behind what is selected.</summary>
    public Color Accent { get; set; } = Color.Hex(0x2196EF);

    public bool IsEdited { get; set; }

    /// <summary>What an input method is about to type at the caret.</summary>
    public string Composition { get; set; } = "";

    /// <summary>In local units.</summary>
    public Rect Caret
    {
        get
        {
            LayOut();
            return caret;
        }
    }

    /// <summary>The text runs from right to left where the caret is.</summary>
    public bool IsRightToLeft
    {
        get
        {
            LayOut();
            return layout.IsRightToLeft(draft.Caret);
        }
    }

    /// <summary>Another text, style or composition may need other room.</summary>
    public void Renew() => ContentChanged();

    /// <summary>The place in the text that is nearest to a point.</summary>
    public int PlaceAt(Vector2 local)
    {
        LayOut();
        return Math.Min(layout.CharacterAt(new Vector2(local.X, Height - local.Y) - shift), draft.Text.Length);
    }

    /// <summary>The place this many lines under the caret.</summary>
    public int PlaceBelow(int lines) => PlaceAt(Caret.Center - new Vector2(0, lines * caret.Height));

    /// <summary>The first or the last place of the caret's line.</summary>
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
        // The caret may stand at the very edge.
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
        // Blanks at the end have no width in a layout, but the caret stands behind them.
        shift = new Vector2(
            Shift(shift.X, Size.X, MathF.Max(layout.Size.X, end.X), Align.X, place.X, place.X),
            Shift(shift.Y, Size.Y, layout.Size.Y, 1 - Align.Y, place.Y, place.Top));
        caret = ToLocal(new Rect(place.X - CaretWidth / 4, place.Y, CaretWidth, place.Height));
    }

    private void Build(float width)
    {
        pieces.Clear();
        // The blank of no width gives an empty text, and an empty last line, a place for the caret.
        pieces.Add(Piece.Letters(draft.Text.Insert(draft.Caret, Composition) + "\u200B", Style));
        layout.Build(pieces, Style, draft.IsMultiline ? width : float.PositiveInfinity, 0, 0);
    }

    /// <summary>Where content begins in its room: aligned if it fits, else moved no further than the caret demands.</summary>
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
