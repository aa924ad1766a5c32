namespace Tarrowind.Engine.Sound.Synthesis;

/// <summary>Notes that belong together, in every octave. The root comes first.</summary>
internal sealed class Chord
{
    private static readonly Dictionary<string, int[]> kinds = new()
    {
        [""] = [0, 4, 7], ["m"] = [0, 3, 7], ["7"] = [0, 4, 7, 10], ["m7"] = [0, 3, 7, 10], ["maj7"] = [0, 4, 7, 11],
        ["6"] = [0, 4, 7, 9], ["add9"] = [0, 4, 7, 2], ["sus4"] = [0, 5, 7], ["sus2"] = [0, 2, 7],
    };

    private readonly int[] names;

    private Chord(int[] names) => this.names = names;

    public int Notes => names.Length;

    /// <summary>Reads <c>C</c>, <c>Am7</c> or <c>Bbsus4</c>.</summary>
    public static Chord Parse(string text)
    {
        var rootLength = text.Length > 1 && text[1] is '#' or 'b' ? 2 : 1;
        if (!Pitch.TryParseName(text[..rootLength], out var root) || !kinds.TryGetValue(text[rootLength..], out var steps))
            throw new FormatException($"\"{text}\" is no chord");
        return new Chord([.. steps.Select(step => (root + step + 12) % 12)]);
    }

    /// <summary>The chord's root (0), third (1) or fifth (2), in the first octave where it isn't below the given note.</summary>
    public int Step(int index, int from) => from + (names[index] - from % 12 + 12) % 12;

    /// <summary>The chord's first, second or later note from the given one upwards, like neighbouring strings.</summary>
    public int String(int number, int from)
    {
        for (var pitch = from; ; pitch++)
            if (names.Contains(pitch % 12) && --number == 0)
                return pitch;
    }
}
