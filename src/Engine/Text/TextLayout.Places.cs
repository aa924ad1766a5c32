using System.Text;
using Topten.RichTextKit;

namespace Tarrowind.Engine.Text;

/// <summary>Where single characters are. The text block counts code points, but all callers use string indices.</summary>
internal partial class TextLayout
{
    private TextBlock Block =>
        ownBlock ?? throw new InvalidOperationException("This layout doesn't know the places of its letters.");

    /// <summary>The caret's rectangle, without a width: left of this character, or right of it in right-to-left text.</summary>
    public Rect CaretAt(int character)
    {
        var caret = Block.GetCaretInfo(new CaretPosition(Block.CharacterToCodePointIndex(character)));
        return new Rect(caret.CaretXCoord + Indent(Block.Lines[caret.LineIndex]), caret.LineIndex * LineHeight, 0, LineHeight);
    }

    /// <summary>The caret position that is nearest to this point.</summary>
    public int CharacterAt(Vector2 point)
    {
        var index = Math.Clamp((int)MathF.Floor(point.Y / LineHeight), 0, Block.Lines.Count - 1);
        var line = Block.Lines[index];
        var nearest = Block.HitTestLine(index, point.X - Indent(line)).ClosestCodePointIndex;
        // The end of a wrapped line is also the start of the next, so the caret goes before the last character, mostly a space.
        if (nearest == line.End && index < Block.Lines.Count - 1)
            nearest--;
        return Block.CodePointToCharacterIndex(nearest);
    }

    public bool IsRightToLeft(int character)
    {
        var run = Block.FindFontRunForCodePointIndex(Block.CharacterToCodePointIndex(character));
        return Block.FontRuns[run].Direction == TextDirection.RTL;
    }

    /// <summary>Adds the rectangles that these characters cover, one or more for each line.</summary>
    public void Cover(int start, int end, List<Rect> rectangles)
    {
        var first = Block.CharacterToCodePointIndex(start);
        var last = Block.CharacterToCodePointIndex(end);
        for (var i = 0; i < Block.Lines.Count; i++)
        {
            var line = Block.Lines[i];
            for (var j = 0; j < line.Runs.Count; j++)
            {
                var run = line.Runs[j];
                var from = Math.Max(first, run.Start);
                var to = Math.Min(last, run.End);
                if (from >= to)
                    continue;
                var one = run.GetXCoordOfCodePointIndex(from);
                var other = run.GetXCoordOfCodePointIndex(to);
                rectangles.Add(Between(one, other, i));
            }
        }
    }

    /// <summary>The rectangles of all letters, pictures and gaps, but not of whitespace, in reading order.</summary>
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

    /// <summary>The part of a line between two x positions, in either order.</summary>
    private Rect Between(float one, float other, int line) => new(
        MathF.Min(one, other) + Indent(Block.Lines[line]), line * LineHeight, MathF.Abs(other - one), LineHeight);
}
