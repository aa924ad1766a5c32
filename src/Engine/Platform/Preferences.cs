using System.Text.Json;

namespace Tarrowind.Engine.Platform;

/// <summary>
/// Small values that are kept on this machine, by name. A value that was never set is null, unlike an empty text. Every change is
/// written to disk at once.
/// </summary>
public sealed class Preferences
{
    private const string File = "preferences.json";

    private readonly DataFolder folder;
    private readonly Dictionary<string, object> values = [];

    public Preferences(DataFolder folder)
    {
        this.folder = folder;
        foreach (var (name, stored) in folder.ReadJson<Dictionary<string, object?>>(File) ?? [])
            if (stored is JsonElement element && ValueOf(element) is { } value)
                values[name] = value;
    }

    public int? Int(string name) => Number(name) is { } number && (int)number == number ? (int)number : null;

    public float? Float(string name) => (float?)Number(name);

    public string? Text(string name) => values.GetValueOrDefault(name) as string;

    public void Set(string name, int value) => Keep(name, (double)value);

    public void Set(string name, float value) => Keep(name, (double)value);

    public void Set(string name, string value) => Keep(name, value);

    public void Remove(string name)
    {
        if (values.Remove(name))
            folder.WriteJson(File, values);
    }

    private static object? ValueOf(JsonElement stored)
    {
        try
        {
            return stored.ValueKind == JsonValueKind.Number && stored.GetDouble() is var number && double.IsFinite(number)
                ? number
                : stored.GetString();
        }
        catch (InvalidOperationException)
        {
            // Neither a number nor valid text. The other values are still good.
            return null;
        }
    }

    private double? Number(string name) => values.GetValueOrDefault(name) as double?;

    private void Keep(string name, object value)
    {
        if (value.Equals(values.GetValueOrDefault(name)))
            return;
        values[name] = value;
        folder.WriteJson(File, values);
    }
}
