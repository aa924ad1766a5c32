using System.Globalization;
using System.Text;

namespace Tarrowind.Engine.Text;

/// <summary>
/// The texts: a file for each language, with a key and its text in each row. A text may have placeholders, {0}, and plural forms
/// separated by |, chosen by the first number among its values.
/// </summary>
public sealed class Terms
{
    private readonly List<Vocabulary> languages = [];
    private readonly HashSet<string> missing = [];
    private readonly Problems problems;
    private readonly Vocabulary english = new(CultureInfo.GetCultureInfo("en"));
    private Vocabulary current;
    private string wish = "";

    public Terms(string folder, Problems problems)
    {
        this.problems = problems;
        current = english;
        languages.Add(english);
        if (!Directory.Exists(folder))
            return;
        foreach (var file in Directory.GetFiles(folder, "*.tsv").Order(StringComparer.Ordinal))
            Read(file);
    }

    /// <summary>The player's language. Labels follow when it changes.</summary>
    public CultureInfo Language => current.Culture;

    /// <summary>Increases whenever labels must look their texts up again.</summary>
    public int Version { get; private set; } = 1;

    /// <summary>The codes of all languages in the tables.</summary>
    public IEnumerable<string> Languages => languages.Select(static language => language.Culture.Name);

    /// <summary>
    /// Changes the language, given its English name or code. A code like de-AT falls back to de. Returns whether the
    /// language was found. If not, the game switches to it as soon as an imported table has it.
    /// </summary>
    public bool Speak(string language)
    {
        wish = language;
        for (var name = language; name.Length > 0; name = name[..Math.Max(0, name.LastIndexOf('-'))])
        {
            if (Find(name) is not { } found)
                continue;
            current = found;
            Version++;
            return true;
        }

        return false;
    }

    /// <summary>Whether there is an English text with this key. For keys from content files, which no compiler checks.</summary>
    public bool Has(string key) => english.Find(key) != null;

    /// <summary>The text of a phrase, in the player's language unless another one is given.</summary>
    public string Say(in Phrase phrase, LetterCase letters = LetterCase.AsWritten, string? language = null)
    {
        var speaker = language is null ? current : Find(language) ?? current;
        return letters.Apply(Compose(phrase, speaker, letters, null), speaker.Culture);
    }

    /// <summary>The text of a phrase, with a <see cref="Markup.Picture"/> for each picture that it adds to the list.</summary>
    internal string Say(in Phrase phrase, LetterCase letters, List<SpriteId> pictures) =>
        letters.Apply(Compose(phrase, current, letters, pictures), current.Culture);

    /// <summary>
    /// Adds texts from a comma-separated table whose first row names the languages. They replace those with the same keys. Empty
    /// cells, and columns that are no language, change nothing.
    /// </summary>
    public void Import(string table)
    {
        Vocabulary?[] columns = [];
        foreach (var row in CommaTable.Rows(table))
        {
            if (columns.Length == 0)
            {
                columns = [null, .. row.Skip(1).Select(FindOrAdd)];
                continue;
            }

            for (var i = 1; i < Math.Min(row.Count, columns.Length); i++)
                if (row[i].Length > 0)
                    columns[i]?.Put(row[0], row[i]);
        }

        missing.Clear();
        Version++;
        Speak(wish);
    }

    private void Read(string file)
    {
        var name = $"texts/{Path.GetFileName(file)}";
        using var rows = new StreamReader(file);
        if (rows.ReadLine()?.Split('\t') is not [_, var code] || FindOrAdd(code) is not { } language)
        {
            problems.Add(name, "the second heading must be the code of a language, such as en");
            return;
        }

        while (rows.ReadLine() is { } row)
        {
            var tab = row.IndexOf('\t');
            if (tab > 0 ? !language.Put(row[..tab], row[(tab + 1)..]) : row.Length > 0)
                problems.Add(name, tab > 0 ? $"{row[..tab]} is there twice" : $"\"{row}\" has no key or no text");
        }
    }

    private Vocabulary? Find(string name) => languages.Find(language => language.Is(name));

    private Vocabulary? FindOrAdd(string name)
    {
        if (Find(name) is { } found)
            return found;
        try
        {
            var added = new Vocabulary(CultureInfo.GetCultureInfo(name, predefinedOnly: true));
            languages.Add(added);
            return added;
        }
        catch (CultureNotFoundException)
        {
            return null;
        }
    }

    private string Look(string key, Vocabulary speaker)
    {
        if ((speaker.Find(key) ?? english.Find(key)) is { } text)
            return text;
        if (missing.Add(key))
            problems.Add("texts/english.tsv", $"{key} is missing");
        return key;
    }

    private string Compose(in Phrase phrase, Vocabulary speaker, LetterCase letters, List<SpriteId>? pictures)
    {
        var text = phrase.IsKey ? Look(phrase.Text, speaker) : phrase.Text;
        if (phrase.IsKey && letters == LetterCase.Capitals)
            text = text.ToUpper(speaker.Culture);
        var values = phrase.Values;
        if (values.Length == 0)
            return text;
        if (Array.Find(values, IsNumber) is { } number)
            text = Plurals.Choose(text, Convert.ToDouble(number, CultureInfo.InvariantCulture), speaker.Culture);

        var words = new StringBuilder(text.Length + 16);
        for (var i = 0; i < text.Length; i++)
        {
            // A placeholder without a value stays as it is.
            var place = text[i] == '{' && i + 2 < text.Length && text[i + 2] == '}' ? text[i + 1] - '0' : -1;
            if (place < 0 || place >= values.Length)
            {
                words.Append(text[i]);
                continue;
            }

            i += 2;
            if (values[place] is Phrase inner)
                words.Append(Compose(inner, speaker, letters, pictures));
            else if (values[place] is not SpriteId picture)
                words.Append(Convert.ToString(values[place], CultureInfo.InvariantCulture)?.Replace(Markup.Picture, ' '));
            else if (pictures != null)
            {
                words.Append(Markup.Picture);
                pictures.Add(picture);
            }
        }

        return words.ToString();
    }

    private static bool IsNumber(object value) =>
        value is IConvertible convertible && convertible.GetTypeCode() is >= TypeCode.SByte and <= TypeCode.Decimal;
}
