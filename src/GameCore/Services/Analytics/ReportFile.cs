namespace Tarrowind.GameCore.Features.Analytics;

/// <summary>
/// Stands in for the server of an outside reporting service: every call is a line of JSON in <c>reports/NAME.jsonl</c> of the
/// data folder. Nothing leaves the machine.
/// </summary>
public sealed class ReportFile(DataFolder folder, string name)
{
    private readonly Journal journal = new(folder, $"reports/{name}.jsonl");

    public void Write(string call, params ReadOnlySpan<(string Name, object? Value)> arguments)
    {
        var line = JSONNode.Object();
        line["time"] = TimeProvider.System.GetUtcNow().ToString("O");
        line["call"] = call;
        foreach (var (key, value) in arguments)
            line[key] = ToJson(value);
        journal.Append(line.ToString());
    }

    private static JSONNode ToJson(object? value) => value switch
    {
        null => JSONNode.Null(),
        bool flag => flag,
        int number => number,
        long number => number,
        float number when float.IsFinite(number) => number,
        double number when double.IsFinite(number) => number,
        IEnumerable<KeyValuePair<string, object?>> map => ToObject(map),
        _ => Convert.ToString(value, System.Globalization.CultureInfo.InvariantCulture),
    };

    private static JSONNode ToObject(IEnumerable<KeyValuePair<string, object?>> map)
    {
        var members = JSONNode.Object();
        foreach (var (key, value) in map)
            members[key] = ToJson(value);
        return members;
    }
}
