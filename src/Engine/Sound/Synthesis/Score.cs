namespace Tarrowind.Engine.Sound.Synthesis;

/// <summary>One stroke of one instrument.</summary>
internal readonly record struct Note(int Block, float Seconds, int Pitch, float Loudness, Tone Tone);

/// <summary>
/// The notes of a recipe, in order of time. A track is a row of bars, separated by <c>|</c>; the words of a bar share its time
/// evenly:
/// <code>
/// C4 F#5 Bb3   notes; C4+E4 sound together
/// 1 2 3 …      the chord's notes, counted upwards from the instrument's lowest
/// I III V      the chord's root, third and fifth
/// *            the whole chord
/// x X          a stroke of the instrument's own note, and a strong one
/// - .          the last note goes on; a rest
/// </code>
/// The track <c>chords</c> is silent: the others pick notes from it. A track that is shorter than its section starts over.
/// </summary>
internal sealed class Score
{
    private const string ChordTrack = "chords";
    private const float StrongStroke = 1.5f;

    private readonly Recipe recipe;
    private readonly Func<string, Instrument?> findInstrument;
    private readonly Dictionary<string, Tone> band = [];
    private readonly List<Note> notes = [];
    private readonly List<int> sections = [];

    public Score(Recipe recipe, Func<string, Instrument?> findInstrument)
    {
        this.recipe = recipe;
        this.findInstrument = findInstrument;
        if (recipe.Bar <= 0)
            throw new FormatException("a bar must last some time");

        var bars = 0;
        foreach (var section in recipe.Order)
        {
            sections.Add(BlockAt(bars));
            bars += Write(TracksOf(section), bars);
        }

        if (notes.Count == 0)
            throw new FormatException("it has no notes");
        Blocks = BlockAt(bars);
        notes.Sort(static (one, other) => one.Block.CompareTo(other.Block));
    }

    public IReadOnlyList<Note> Notes => notes;

    /// <summary>Length in blocks, after which a loop starts over.</summary>
    public int Blocks { get; }

    /// <summary>The start of the next section, or of the current one if less than a bar of it has been heard.</summary>
    public int SectionAfter(int block) => sections.FirstOrDefault(start => start + BlockAt(1) > block);

    private List<Track> TracksOf(string section)
    {
        var tracks = recipe.Tracks.Select(track => new Track(track.Key, track.Value.Split('|'))).ToList();
        foreach (var part in section.Split('+', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            var words = part.Split(" by ");
            var named = recipe.Parts.GetValueOrDefault(words[0]) ?? throw new FormatException($"there is no part \"{words[0]}\"");
            foreach (var (name, bars) in named)
                tracks.Add(new Track(words.Length > 1 && name != ChordTrack ? words[1] : name, bars.Split('|')));
        }

        return tracks;
    }

    /// <summary>Adds the notes of a section and returns how many bars it has.</summary>
    private int Write(List<Track> tracks, int start)
    {
        var bars = tracks.Max(track => (int?)track.Bars.Length) ?? 0;
        var chords = tracks.Where(track => track.Name == ChordTrack).SelectMany(track => Steps(track, bars))
            .Select(step => (step.Start, Chord: Chord.Parse(step.Word))).ToList();
        foreach (var track in tracks.Where(track => track.Name != ChordTrack))
        {
            var tone = ToneOf(track);
            foreach (var (at, length, word) in Steps(track, bars))
            {
                if (word is "." or "-")
                    continue;
                var chord = chords.LastOrDefault(chord => chord.Start <= at).Chord;
                var loudness = Accent(at) * (word == "X" ? StrongStroke : 1);
                foreach (var part in word.Split('+'))
                    foreach (var pitch in Pitches(part, tone.From, chord, track))
                        for (var layer = tone; layer != null; layer = layer.With)
                            notes.Add(new Note(BlockAt(start + at), (float)length * recipe.Bar, pitch, loudness, layer));
            }
        }

        return bars;
    }

    private Tone ToneOf(Track track)
    {
        // "flute" and "flute 2" are two tracks for one instrument.
        var name = track.Name.Split(' ')[0];
        if (!band.TryGetValue(name, out var tone))
            band[name] = tone = new Tone(recipe.Instruments.GetValueOrDefault(name) ?? findInstrument(name)
                ?? throw new FormatException($"there is no instrument \"{name}\""));
        return tone;
    }

    /// <summary>The words of a track, with their start and length in bars.</summary>
    private List<(double Start, double Length, string Word)> Steps(Track track, int bars)
    {
        var (name, written) = track;
        if (bars % written.Length != 0)
            throw new FormatException($"\"{name}\" has {written.Length} bars where others have {bars}");

        var steps = new List<(double Start, double Length, string Word)>();
        for (var bar = 0; bar < bars; bar++)
        {
            var words = written[bar % written.Length].Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (words.Length == 0 || recipe.Beats > 0 && recipe.Beats % words.Length != 0 && words.Length % recipe.Beats != 0)
                throw new FormatException($"{words.Length} notes do not fit into bar {bar % written.Length + 1} of \"{name}\"");
            for (var i = 0; i < words.Length; i++)
            {
                if (words[i] == "-" && steps.Count > 0)
                    steps[^1] = steps[^1] with { Length = steps[^1].Length + 1.0 / words.Length };
                else
                    steps.Add((bar + (double)i / words.Length, 1.0 / words.Length, words[i]));
            }
        }

        return steps;
    }

    private static IEnumerable<int> Pitches(string word, int from, Chord? chord, Track track)
    {
        if (Pitch.TryParse(word, out var pitch))
            return [pitch];
        if (word is "x" or "X")
            return [from];
        if (chord != null)
        {
            if (word == "*")
                return Enumerable.Range(1, chord.Notes).Select(number => chord.String(number, from));
            if (word.Length == 1 && word[0] is >= '1' and <= '9')
                return [chord.String(word[0] - '0', from)];
            if (Array.IndexOf(["I", "III", "V"], word) is >= 0 and var step)
                return [chord.Step(step, from)];
        }

        throw new FormatException(
            $"\"{word}\" in \"{track.Name}\" is no note{(chord == null ? ", and there are no chords to pick from" : "")}");
    }

    private float Accent(double at)
    {
        var beat = at % 1 * recipe.Beats;
        return recipe.Beats == 0 || beat < 0.01 ? 1 : Math.Abs(beat - Math.Round(beat)) < 0.01 ? 0.9f : 0.8f;
    }

    private int BlockAt(double bar) => (int)Math.Round(bar * recipe.Bar * Samples.Rate / Samples.Block);

    private sealed record Track(string Name, string[] Bars);
}
