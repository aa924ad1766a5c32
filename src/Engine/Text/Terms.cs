using System.Globalization;
using System.Text;

namespace Tarrowind.Engine.Text;

/// <summary>
/// The table of texts: a file for each language with a key and its text in every row. Texts have places for values, {0}, and
/// may offer forms for one and many, divided by strokes; a form is chosen only where a number is among the values.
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

    /// <summary>What the player reads. Every label follows when it changes.</summary>
    public CultureInfo Language => current.Culture;

    /// <summary>Grows whenever labels must look their texts up again.</summary>
    public int Version { get; private set; } = 1;

    /// <summary>The codes of all languages that there is a text in.</summary>
    public IEnumerable<string> Languages => languages.Select(static language => language.Culture.Name);

    /// <summary>
    /// Changes the language, by its English name or its code; who asks for de-AT is content with de. Returns whether there is
    /// one. If not, it is spoken as soon as a table brings it.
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

    /// <summary>For keys that come from content, which no compiler checks.</summary>
    public bool Has(string key) => english.Find(key) != null;

    /// <summary>The words for a phrase; in another language than the player's if one is named.</summary>
    public string Say(in Phrase phrase, LetterCase letters = LetterCase.AsWritten, string? language = null)
    {
        var speaker = language is null ? current : Find(language) ?? current;
        return letters.Apply(Compose(phrase, speaker, letters, null), speaker.Culture);
    }

    /// <summary>The same with a <see cref="Markup.Picture"/> in place of each value that is one.</summary>
    internal string Say(in Phrase phrase, LetterCase letters, List<SpriteId> pictures) =>
        letters.Apply(Compose(phrase, current, letters, pictures), current.Culture);

    /// <summary>
    /// Takes in a comma-separated table whose first row names the languages. Its texts replace those of the same keys; empty
    /// cells and columns of other things change nothing.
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
            // A place without a value stays: some callers fill it in themselves.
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
