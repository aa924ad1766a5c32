using System.Globalization;

namespace Tarrowind.Engine.Text;

/// <summary>
/// A text while it is edited, with its caret and selection. Positions are indices in the string; a step forwards or backwards
/// skips a whole emoji or accented letter.
/// </summary>
internal sealed class Draft
{
    private readonly Stack<(string Text, int Caret)> past = [], future = [];
    private int[] stops = [];
    private bool isTyping;

    public string Text { get; private set; } = "";

    /// <summary>Most characters that the player may write.</summary>
    public int Limit { get; set; } = int.MaxValue;

    public bool IsMultiline { get; set; }

    public int Caret { get; private set; }

    /// <summary>The end of the selection opposite the caret.</summary>
    public int Anchor { get; private set; }

    public int Start => Math.Min(Caret, Anchor);

    public int End => Math.Max(Caret, Anchor);

    public string Selected => Text[Start..End];

    /// <summary>Starts over with another text, which may be longer than the limit.</summary>
    public void Begin(string text)
    {
        Replace(text, int.MaxValue);
        past.Clear();
        future.Clear();
        isTyping = false;
    }

    /// <summary>Types or pastes over the selection.</summary>
    public void Insert(string text)
    {
        var fitting = Fit(text, Limit - Text.Length + (End - Start));
        if (fitting.Length == 0 && Start == End)
            return;

        // Letters that are typed in a row are undone together.
        var isLetter = text.Length == 1 && Start == End && !char.IsWhiteSpace(text[0]);
        Remember(isLetter);
        Replace(Text[..Start] + fitting + Text[End..], Start + fitting.Length);
        isTyping = isLetter;
    }

    /// <summary>Removes the selection, or everything between the caret and this position if nothing is selected.</summary>
    public void EraseTo(int place)
    {
        var (from, to) = Start == End ? (Math.Min(Caret, place), Math.Max(Caret, place)) : (Start, End);
        if (from == to)
            return;
        Remember(false);
        Replace(Text.Remove(from, to - from), from);
    }

    /// <param name="select">Keeps the anchor, so that everything in between is selected.</param>
    public void MoveTo(int place, bool select = false)
    {
        Caret = Math.Clamp(place, 0, Text.Length);
        if (!select)
            Anchor = Caret;
        isTyping = false;
    }

    public void Select(int from, int to)
    {
        MoveTo(from);
        MoveTo(to, select: true);
    }

    /// <summary>Selects the word, gap or punctuation at this position.</summary>
    public void SelectWord(int place)
    {
        var touched = Math.Min(place, Text.Length - 1);
        if (touched < 0)
            return;
        var from = touched;
        var to = touched + 1;
        while (from > 0 && Kind(from - 1) == Kind(touched))
            from--;
        while (to < Text.Length && Kind(to) == Kind(touched))
            to++;
        Select(from, to);
    }

    public int Next(int place)
    {
        var index = Array.BinarySearch(stops, place);
        index = index < 0 ? ~index : index + 1;
        return index < stops.Length ? stops[index] : Text.Length;
    }

    public int Previous(int place)
    {
        var index = Array.BinarySearch(stops, place);
        index = (index < 0 ? ~index : index) - 1;
        return index < 0 ? 0 : stops[index];
    }

    /// <summary>Where the next word begins.</summary>
    public int NextWord(int place)
    {
        var kind = place < Text.Length ? Kind(place) : default;
        while (place < Text.Length && kind != CharacterKind.Space && Kind(place) == kind)
            place++;
        while (place < Text.Length && Kind(place) == CharacterKind.Space)
            place++;
        return place;
    }

    public int PreviousWord(int place)
    {
        while (place > 0 && Kind(place - 1) == CharacterKind.Space)
            place--;
        var kind = place > 0 ? Kind(place - 1) : default;
        while (place > 0 && Kind(place - 1) == kind)
            place--;
        return place;
    }

    public void Undo() => Swap(past, future);

    public void Redo() => Swap(future, past);

    private void Swap(Stack<(string Text, int Caret)> from, Stack<(string Text, int Caret)> to)
    {
        if (!from.TryPop(out var state))
            return;
        to.Push((Text, Caret));
        Replace(state.Text, state.Caret);
        isTyping = false;
    }

    private void Remember(bool isLetter)
    {
        if (!isLetter || !isTyping)
            past.Push((Text, Caret));
        future.Clear();
    }

    private void Replace(string text, int caret)
    {
        Text = text;
        stops = StringInfo.ParseCombiningCharacters(text);
        MoveTo(caret);
    }

    /// <summary>Removes most control characters, and cuts the text without splitting emoji or accented letters.</summary>
    private string Fit(string text, int length)
    {
        text = text.ReplaceLineEndings(IsMultiline ? "\n" : " ").Replace('\t', ' ');
        if (text.Any(character => char.IsControl(character) && character != '\n'))
            text = string.Concat(text.Where(character => !char.IsControl(character) || character == '\n'));
        return text.Length <= length
            ? text
            : text[..StringInfo.ParseCombiningCharacters(text).LastOrDefault(stop => stop <= length)];
    }

    /// <summary>Combining characters, as in many emoji, are of the same kind as the one they belong to.</summary>
    private CharacterKind Kind(int place) => Text[Previous(place + 1)] switch
    {
        var space when char.IsWhiteSpace(space) => CharacterKind.Space,
        var sign when char.IsPunctuation(sign) || char.IsSymbol(sign) => CharacterKind.Sign,
        _ => CharacterKind.Letter,
    };

    private enum CharacterKind
    {
        Space,
        Letter,
        Sign,
    }
}
