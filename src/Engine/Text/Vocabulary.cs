using System.Globalization;

namespace Tarrowind.Engine.Text;

/// <summary>The texts of one language by their keys.</summary>
internal sealed class Vocabulary(CultureInfo culture)
{
    private readonly Dictionary<string, string> texts = [];

    public CultureInfo Culture { get; } = culture;

    /// <summary>Whether this is the language's English name or its code, like "Russian" or "ru".</summary>
    public bool Is(string name) => name.Equals(Culture.Name, StringComparison.OrdinalIgnoreCase)
        || name.Equals(Culture.EnglishName, StringComparison.OrdinalIgnoreCase);

    public string? Find(string key) => texts.GetValueOrDefault(key);

    /// <summary>Adds or replaces a text; "\n" in it becomes a line break. Returns whether the key is new.</summary>
    public bool Put(string key, string text)
    {
        var count = texts.Count;
        texts[key] = text.Contains('\\') ? text.Replace("\\n", "\n") : text;
        return texts.Count > count;
    }
}
