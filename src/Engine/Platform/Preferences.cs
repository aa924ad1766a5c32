using System.Text.Json.Nodes;

namespace Tarrowind.Engine.Platform;

/// <summary>
/// Small things that are remembered for the player on this machine, by name. What was never set is null, which is not the same as
/// an empty text. Every change is on the disk when the call returns.
/// </summary>
public sealed class Preferences
{
    private const string File = "preferences.json";

    private readonly DataFolder folder;
    private readonly JsonObject values;

    public Preferences(DataFolder folder)
    {
        this.folder = folder;
        values = folder.ReadJson<JsonObject>(File) ?? [];
    }

    public int? Int(string name) => Number(name) is { } number && (int)number == number ? (int)number : null;

    public float? Float(string name) => (float?)Number(name);

    public string? Text(string name) => values[name] is JsonValue value && value.TryGetValue(out string? text) ? text : null;

    public void Set(string name, int value) => Keep(name, (double)value);

    public void Set(string name, float value) => Keep(name, (double)value);

    public void Set(string name, string value) => Keep(name, value);

    public void Remove(string name)
    {
        if (values.Remove(name))
            folder.WriteJson(File, values);
    }

    private double? Number(string name) =>
        values[name] is JsonValue value && value.TryGetValue(out double number) ? number : null;

    private void Keep(string name, JsonNode value)
    {
        if (JsonNode.DeepEquals(values[name], value))
            return;
        values[name] = value;
        folder.WriteJson(File, values);
    }
}
