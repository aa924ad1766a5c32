namespace Tarrowind.Engine.Text;

/// <summary>
/// What a label shows: a translated text, by key and with values filled in, or literal text. It's translated only when shown.
/// Values may be phrases or pictures (<see cref="SpriteId"/>).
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

    /// <summary>The key, or the literal text.</summary>
    public string Text => text ?? "";

    public bool IsEmpty => Text.Length == 0;

    public object[] Values { get => field ?? []; internal init; }

    public static Phrase Of(string key, params object[] values) => new(key, true, values);

    /// <summary>Literal text, which isn't translated. The values replace {0}, {1} and so on.</summary>
    public static Phrase Words(string words, params object[] values) => new(words, false, values);

    /// <summary>Joins phrases into one.</summary>
    /// <param name="between">The separator, such as a comma and a space.</param>
    public static Phrase List(string between, IEnumerable<Phrase> phrases)
    {
        object[] values = [.. phrases];
        return Words(string.Join(between, values.Select(static (_, place) => $"{{{place}}}")), values);
    }

    /// <summary>Picks the singular or plural to go with a number that is shown beside the text.</summary>
    public Phrase For(double number) => this with { Values = [number] };

    // Not from null: otherwise, "condition ? text : null" would be an empty phrase where a missing one is meant.
    public static implicit operator Phrase(string words) => new(words, false, []);

    /// <summary>Compares the values too, so that a label that is given the same text again has nothing to do.</summary>
    public bool Equals(Phrase other) => IsKey == other.IsKey && Text == other.Text && Values.AsSpan().SequenceEqual(other.Values);

    public override int GetHashCode() => HashCode.Combine(IsKey, Text, Values.Length);

    public override string ToString() => Text;
}
