using System.Text;
using Topten.RichTextKit;

namespace Tarrowind.Engine.Text;

/// <summary>Where single characters are. The text block counts code points; all callers count characters of the string.</summary>
internal partial class TextLayout
{
    private TextBlock Block =>
        ownBlock ?? throw new InvalidOperationException("This layout doesn't know the places of its letters.");

    /// <summary>Left of this character, or right of it where the text runs from right to left. Without width.</summary>
    public Rect CaretAt(int character)
    {
        var caret = Block.GetCaretInfo(new CaretPosition(Block.CharacterToCodePointIndex(character)));
        return new Rect(caret.CaretXCoord + Indent(Block.Lines[caret.LineIndex]), caret.LineIndex * LineHeight, 0, LineHeight);
    }

    /// <summary>The gap between characters that is nearest to this point.</summary>
    public int CharacterAt(Vector2 point)
    {
        var index = Math.Clamp((int)MathF.Floor(point.Y / LineHeight), 0, Block.Lines.Count - 1);
        var line = Block.Lines[index];
        var nearest = Block.HitTestLine(index, point.X - Indent(line)).ClosestCodePointIndex;
        // The end of a line that goes on below is the place before the gap at which it broke.
        if (nearest == line.End && index < Block.Lines.Count - 1)
            nearest--;
        return Block.CodePointToCharacterIndex(nearest);
    }

    public bool IsRightToLeft(int character)
    {
        var run = Block.FindFontRunForCodePointIndex(Block.CharacterToCodePointIndex(character));
        return Block.FontRuns[run].Direction == TextDirection.RTL;
    }

    /// <summary>The rectangles that lie behind these characters: one for each line, more where directions mix.</summary>
    public void Cover(int start, int end, List<Rect> rectangles)
    {
        var (first, last) = (Block.CharacterToCodePointIndex(start), Block.CharacterToCodePointIndex(end));
        for (var i = 0; i < Block.Lines.Count; i++)
        {
            var line = Block.Lines[i];
            for (var j = 0; j < line.Runs.Count; j++)
            {
                var run = line.Runs[j];
                var (from, to) = (Math.Max(first, run.Start), Math.Min(last, run.End));
                if (from >= to)
                    continue;
                var (one, other) = (run.GetXCoordOfCodePointIndex(from), run.GetXCoordOfCodePointIndex(to));
                rectangles.Add(Between(one, other, i));
            }
        }
    }

    /// <summary>The places of everything that can be seen and of all gaps, in reading order. Blanks are left out.</summary>
    public IEnumerable<Rect> Places()
    {
        for (var i = 0; i < Block.Lines.Count; i++)
        {
            foreach (var run in Block.Lines[i].Runs.OrderBy(run => run.Start))
            {
                var text = run.CodePoints.ToArray();
                for (var character = 0; character < text.Length; character++)
                {
                    var one = run.GetXCoordOfCodePointIndex(run.Start + character);
                    var other = run.GetXCoordOfCodePointIndex(run.Start + character + 1);
                    // Accents and parts of emoji take no room of their own.
                    if (one != other && !(Rune.TryCreate(text[character], out var rune) && Rune.IsWhiteSpace(rune)))
                        yield return Between(one, other, i);
                }
            }
        }
    }

    /// <summary>From one place in a line to another, whichever is further left.</summary>
    private Rect Between(float one, float other, int line) => new(
        MathF.Min(one, other) + Indent(Block.Lines[line]), line * LineHeight, MathF.Abs(other - one), LineHeight);
}
