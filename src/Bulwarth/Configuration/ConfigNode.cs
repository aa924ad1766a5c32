using System.Globalization;

namespace Tarrowind.Bulwarth.Configuration;

/// <summary>
/// A value of the configuration files, read strictly. Missing values and wrong types are noted with their path and read as
/// empty, so that one load can report many faults.
/// </summary>
public readonly struct ConfigNode
{
    private readonly List<string> faults;

    private ConfigNode(JSONNode json, string place, List<string> faults)
    {
        Json = json;
        Place = place;
        this.faults = faults;
    }

    /// <summary>File and path of the value, for error messages.</summary>
    public string Place { get; }

    /// <summary>The JSON itself, for records that keep some fields unread.</summary>
    public JSONNode Json { get; }

    public bool Exists => Json.Kind != JSONKind.None;

    /// <summary>A missing object is reported once, not again for each of its fields.</summary>
    public ConfigNode this[string key]
    {
        get
        {
            if (!Exists)
                return this;
            if (!Json.IsObject)
                Note("must be an object");
            return new ConfigNode(Json[key], $"{Place} {key}", faults);
        }
    }

    /// <exception cref="ConfigurationException">The text isn't a JSON object.</exception>
    public static ConfigNode Parse(string file, string text, List<string> faults) =>
        JSONNode.TryParse(text, out var json) && json.IsObject
            ? new ConfigNode(json, $"{file}:", faults)
            : throw new ConfigurationException([$"{file} is no JSON object"]);

    /// <summary>Without a fallback, the value is required, as in the methods for other types.</summary>
    public int Int(int? fallback = null)
    {
        var whole = Long(fallback);
        if (whole is < int.MinValue or > int.MaxValue)
            Note("is out of range");
        return (int)whole;
    }

    /// <summary>Rounded to the nearest whole number, halves to the even one.</summary>
    public long Long(long? fallback = null) =>
        long.TryParse(Json.Text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var whole)
            ? whole
            : (long)Math.Round(Double(fallback), MidpointRounding.ToEven);

    public float Float(float? fallback = null) => (float)Double(fallback);

    public double Double(double? fallback = null)
    {
        if (!Exists && fallback is { } absent)
            return absent;
        if (Json.Kind is JSONKind.Number or JSONKind.String
            && double.TryParse(Json.Text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number))
            return number;
        Note("must be a number");
        return 0;
    }

    public bool Bool(bool? fallback = null)
    {
        if (!Exists && fallback is { } absent)
            return absent;
        if (Json.Kind != JSONKind.Boolean)
            Note("must be true or false");
        return Json.AsBool();
    }

    /// <summary>A number is accepted too, as its text.</summary>
    public string Text(string? fallback = null)
    {
        if (!Exists && fallback != null)
            return fallback;
        if (Json.Kind is not (JSONKind.String or JSONKind.Number))
            Note("must be a text");
        return Json.Text ?? "";
    }

    /// <summary>Requires an object, even if all of its fields are optional.</summary>
    public ConfigNode Record()
    {
        if (!Json.IsObject)
            Note("must be an object");
        return this;
    }

    /// <summary>Rejects an empty array, which would break the game later.</summary>
    public ConfigNode Filled()
    {
        if (Json is { IsArray: true, Count: 0 })
            Note("must not be empty");
        return this;
    }

    public T[] Array<T>(Func<ConfigNode, T> read, T[]? fallback = null)
    {
        if (!Exists && fallback != null)
            return fallback;
        if (!Json.IsArray)
            Note("must be an array");

        var elements = new T[Json.IsArray ? Json.Count : 0];
        for (var i = 0; i < elements.Length; i++)
        {
            var element = Json[i];
            var name = element.Has("id") ? element["id"].Text : $"[{i}]";
            elements[i] = read(new ConfigNode(element, $"{Place} {name}", faults));
        }

        return elements;
    }

    /// <summary>Reads an array of objects into a dictionary, by their field <paramref name="key"/>.</summary>
    public Dictionary<int, T> Table<T>(string key, Func<ConfigNode, T> read)
    {
        var table = new Dictionary<int, T>();
        foreach (var (id, value, row) in Array(row => (row[key].Int(), read(row), row)))
            if (!table.TryAdd(id, value))
                row.Note($"repeats the {key} {id}");
        return table;
    }

    public void Note(string fault)
    {
        var text = $"{Place} {(Exists ? fault : "is missing")}";
        if (!faults.Contains(text))
            faults.Add(text);
    }
}
