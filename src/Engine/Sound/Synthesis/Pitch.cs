namespace Tarrowind.Engine.Sound.Synthesis;

/// <summary>Notes are numbered in semitones: the A that orchestras tune to, A4, is 69.</summary>
internal static class Pitch
{
    private const string Names = "C D EF G A B";

    /// <summary>Reads <c>C4</c>, <c>F#5</c> or <c>Bb3</c>.</summary>
    public static bool TryParse(string note, out int pitch)
    {
        pitch = 0;
        if (note.Length < 2 || !char.IsAsciiDigit(note[^1]) || !TryParseName(note[..^1], out var name))
            return false;
        pitch = name + 12 * (note[^1] - '0' + 1);
        return true;
    }

    /// <summary>Reads a name without its octave: semitones above C.</summary>
    public static bool TryParseName(string name, out int semitones)
    {
        semitones = name.Length > 0 && name[0] != ' ' ? Names.IndexOf(name[0]) : -1;
        if (semitones < 0 || name.Length > 2 || name.Length == 2 && name[1] is not ('#' or 'b'))
            return false;
        if (name.Length == 2)
            semitones += name[1] == '#' ? 1 : -1;
        return true;
    }

    public static float Hertz(float pitch) => 440 * MathF.Pow(2, (pitch - 69) / 12);
}
