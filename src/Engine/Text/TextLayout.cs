using System.Text;
using Topten.RichTextKit;

namespace Tarrowind.Engine.Text;

/// <summary>Letters of one colour, ready to be painted.</summary>
/// <param name="Glyphs">Their shapes and positions.</param>
/// <param name="Color">Null for the label's colour.</param>
/// <param name="HasOutline">False for emoji, which have colours of their own.</param>
internal readonly record struct Letters(SKTextBlob Glyphs, Color? Color, bool HasOutline);

/// <summary>
/// A text with the positions of its letters: laid out when something about it changes, painted every frame. Positions are
/// relative to its top left corner, with y down.
/// </summary>
/// <param name="knowsPlaces">Can find single characters, at the price of some memory.</param>
internal sealed partial class TextLayout(bool knowsPlaces = false)
{
    /// <summary>Extra width, so that rounding doesn't break a line that fits exactly.</summary>
    private const float Tolerance = 0.01f;

    // Shared by a thread's layouts, as it builds only one at a time.
    [ThreadStatic] private static TextBlock? sharedBlock;
    [ThreadStatic] private static SKTextBlobBuilder? sharedBuilder;

    private readonly TextBlock? ownBlock = knowsPlaces ? NewBlock() : null;
    private readonly List<Letters> letters = [];
    private readonly List<(Sprite Picture, Rect Place)> pictures = [];
    private TextStyle style = new(0);
    private float align;

    public IReadOnlyList<Letters> Letters => letters;

    public IReadOnlyList<(Sprite Picture, Rect Place)> Pictures => pictures;

    /// <summary>Width of the widest line, and height of all lines.</summary>
    public Vector2 Size { get; private set; }

    /// <summary>Whether some of the text was left out, as it needed too many lines.</summary>
    public bool IsCut { get; private set; }

    /// <summary>Set for languages that are written from right to left. Otherwise the first letter decides.</summary>
    public bool BeginsAtTheRight { get; set; }

    private float LineHeight => style.Size * style.LineSpacing;

    /// <param name="text">What to show, in reading order.</param>
    /// <param name="style">How all of it looks.</param>
    /// <param name="width">Maximum width of a line. If infinite, lines only break at line breaks in the text.</param>
    /// <param name="lines">Most lines to show; the last one ends in an ellipsis if there is more. 0 for no limit.</param>
    /// <param name="align">0 for the side where the script begins its lines, 0.5 for the middle, 1 for the right.</param>
    public void Build(List<Piece> text, TextStyle style, float width, int lines, float align)
    {
        this.style = style;
        var block = ownBlock ?? (sharedBlock ??= NewBlock());
        block.Clear();
        block.MaxWidth = float.IsFinite(width) ? MathF.Max(width, 0) + style.Spacing + Tolerance : null;
        block.MaxLines = lines > 0 ? lines : null;
        block.BaseDirection = BeginsAtTheRight ? TextDirection.RTL : TextDirection.Auto;
        for (var i = 0; i < text.Count; i++)
            block.AddText(text[i].Text, text[i]);
        if (align == 0.5f && block.Lines.Count > 1 && !IsCutShort(block))
            EvenOut(block);
        this.align = align == 0 && (BeginsAtTheRight || FirstLetterBeginsAtTheRight(block)) ? 1 : align;

        var widest = 0f;
        for (var i = 0; i < block.Lines.Count; i++)
            widest = MathF.Max(widest, block.Lines[i].Width - style.Spacing);
        Size = new Vector2(widest, LineHeight * Math.Max(block.Lines.Count, 1));
        IsCut = IsCutShort(block);
        Collect(block);
    }

    private static TextBlock NewBlock() => new() { FontMapper = Fonts.Mapper, Alignment = TextAlignment.Left };

    /// <summary>Narrows centred text as far as possible without adding lines, so that they become about equally long.</summary>
    private static void EvenOut(TextBlock block)
    {
        if (block.MaxWidth is not { } enough)
            return;
        var count = block.Lines.Count;
        for (var tooLittle = enough / 2; enough - tooLittle > 1;)
        {
            var between = (enough + tooLittle) / 2;
            block.MaxWidth = between;
            if (block.Lines.Count > count || IsCutShort(block) || BreaksWords(block))
                tooLittle = between;
            else
                enough = between;
        }

        block.MaxWidth = enough;
    }

    private static bool IsCutShort(TextBlock block) => block.MeasuredLength < block.Length;

    private static bool BreaksWords(TextBlock block)
    {
        for (var i = 1; i < block.Lines.Count; i++)
        {
            var end = block.Lines[i].Start - 1;
            var run = block.FontRuns[block.FindFontRunForCodePointIndex(end)];
            if (Rune.TryCreate(run.CodePoints[end - run.Start], out var last) && !Rune.IsWhiteSpace(last))
                return true;
        }

        return false;
    }

    /// <summary>Gathers what the block shows, in batches that are painted in one call each.</summary>
    private void Collect(TextBlock block)
    {
        for (var i = 0; i < letters.Count; i++)
            letters[i].Glyphs.Dispose();
        letters.Clear();
        pictures.Clear();

        var builder = sharedBuilder ??= new SKTextBlobBuilder();
        Letters? open = null;
        for (var i = 0; i < block.Lines.Count; i++)
        {
            var line = block.Lines[i];
            // The distance between lines doesn't depend on their fonts, and capitals are centred in their line.
            var middle = LineHeight * (i + 0.5f);
            var move = new SKPoint(Indent(line), middle + Fonts.CapitalHeight / 2 * style.Size - line.YCoord - line.BaseLine);
            for (var j = 0; j < line.Runs.Count; j++)
            {
                var run = line.Runs[j];
                var piece = (Piece)run.Style;
                // Skips the end of a line: spaces would do no harm, but line breaks have a visible glyph in some fonts.
                if (run.Glyphs.Length == 0 || run.RunKind == FontRunKind.TrailingWhitespace)
                    continue;
                if (piece.Room is { } room && run.RunKind != FontRunKind.Ellipsis)
                {
                    if (piece.Picture is { } picture)
                        pictures.Add((picture, new Rect(run.XCoord + move.X, middle - room.Y / 2, room.X, room.Y)));
                    continue;
                }

                var next = new Letters(null!, piece.Color, !Fonts.IsColored(run.Typeface));
                if (open is { } last && last != next)
                    letters.Add(last with { Glyphs = builder.Build()! });
                open = next;
                var places = run.GlyphPositions.AsSpan();
                for (var k = 0; k < places.Length; k++)
                    places[k] += move;
                builder.AddPositionedRun(run.Glyphs.AsSpan(), Fonts.Get(run.Typeface, style.Size), places);
            }
        }

        if (open is { } rest)
            letters.Add(rest with { Glyphs = builder.Build()! });
    }

    /// <summary>Skips numbers and signs, which have no direction of their own.</summary>
    private static bool FirstLetterBeginsAtTheRight(TextBlock block)
    {
        for (var i = 0; i < block.FontRuns.Count; i++)
        {
            var run = block.FontRuns[i];
            foreach (var character in run.CodePoints.AsSpan())
                if (Rune.IsValid(character) && Rune.IsLetter(new Rune(character)))
                    return run.Direction == TextDirection.RTL;
        }

        return false;
    }

    /// <summary>How much further right a line begins than the widest one.</summary>
    private float Indent(TextLine line) => (Size.X - line.Width + style.Spacing) * align;
}
