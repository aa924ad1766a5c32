namespace Tarrowind.Engine.Text;

/// <summary>
/// What a label shows: a text of the table by its key, with values filled in, or words that are shown as they are. The
/// player's language is asked only when it is shown. Values may be phrases themselves, and pictures: a <see cref="SpriteId"/>.
/// </summary>
public readonly record struct Phrase
{
    private readonly string? text;

    private Phrase(string? text, bool isKey, object[] values)
    {
        this.text = text;
        IsKey = isKey;
        Values = values;
    }

    public bool IsKey { get; }

    /// <summary>The key, or the words themselves.</summary>
    public string Text => text ?? "";

    public bool IsEmpty => Text.Length == 0;

    public object[] Values { get => field ?? []; internal init; }

    public static Phrase Of(string key, params object[] values) => new(key, true, values);

    /// <summary>Words that no translator needs to see, a picture and a number for instance. {0} is the first value.</summary>
    public static Phrase Words(string words, params object[] values) => new(words, false, values);

    /// <summary>Joins phrases into one.</summary>
    /// <param name="between">Such as a comma and a blank.</param>
    public static Phrase List(string between, IEnumerable<Phrase> phrases)
    {
        object[] values = [.. phrases];
        return Words(string.Join(between, values.Select(static (_, place) => $"{{{place}}}")), values);
    }

    /// <summary>In the form for one or many that goes with a number beside it.</summary>
    public Phrase For(double number) => this with { Values = [number] };

    public static implicit operator Phrase(string? words) => new(words, false, []);

    /// <summary>Equal values make equal phrases, so that a label that is told the same again has nothing to do.</summary>
    public bool Equals(Phrase other) => IsKey == other.IsKey && Text == other.Text && Values.AsSpan().SequenceEqual(other.Values);

    public override int GetHashCode() => HashCode.Combine(IsKey, Text, Values.Length);

    public override string ToString() => Text;
}
