namespace Tarrowind.GameCore.Services.Notifications;

/// <summary>The data of a notification, for the game that was opened through it.</summary>
/// <param name="id">Generated if empty.</param>
public sealed class NotificationData(NotificationUserData data, string? id)
{
    public NotificationData(string? data, string? id) : this(new NotificationUserData(data), id) { }

    public string Id { get; } = string.IsNullOrEmpty(id) ? Guid.NewGuid().ToString() : id;

    public NotificationUserData Data => data;
}

public sealed class NotificationUserData(IEnumerable<KeyValuePair<string, string>> entries)
{
    /// <param name="json">A JSON object. Any other text gives no entries.</param>
    public NotificationUserData(string? json) : this(Parse(json)) { }

    public IReadOnlyDictionary<string, string> UserData { get; } = entries.ToDictionary();

    public override string ToString()
    {
        var node = JSONNode.Object();
        foreach (var (key, value) in UserData)
            node[key] = value;
        return node.ToString();
    }

    private static Dictionary<string, string> Parse(string? json)
    {
        if (string.IsNullOrEmpty(json))
            return [];
        if (!JSONNode.TryParse(json, out var node))
            Engine.Hosting.Log.Info("Notification data parsing error: the text is no JSON");
        return node.Names.ToDictionary(static name => name, name => node[name].Text ?? "");
    }
}
