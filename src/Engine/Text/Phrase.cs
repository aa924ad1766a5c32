namespace Tarrowind.Engine.Text;

/// <summary>
/// What a label shows: a text of the table by its key, with values filled in, or words that are shown as they are.
/// The player's language is asked only when it is shown.
/// </summary>
public readonly record struct Phrase
{
    private readonly string? text;

    private Phrase(string? text, bool isKey, object[] values) => (this.text, IsKey, Values) = (text, isKey, values);

    public bool IsKey { get; }

    /// <summary>The key, or the words themselves.</summary>
    public string Text => text ?? "";

    public object[] Values => field ?? [];

    public static Phrase Of(string key, params object[] values) => new(key, true, values);

    public static implicit operator Phrase(string? words) => new(words, false, []);

    public override string ToString() => Text;
}
