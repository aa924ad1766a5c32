namespace Tarrowind.LocalServer.Wire;

/// <summary>Converts ids and lists to the formats that clients read.</summary>
internal static class WireValues
{
    public static string AsText(this long id) => id.ToString(CultureInfo.InvariantCulture);

    public static JsonArray ToJson<T>(this IEnumerable<T> items, Func<T, JsonNode?> write) => [.. items.Select(write)];

    /// <summary>Converts a list to a JSON object, whose properties keep its order.</summary>
    public static JsonObject ToJson<T>(this IEnumerable<T> items, Func<T, string> key, Func<T, JsonNode?> write) =>
        new(items.Select(item => KeyValuePair.Create(key(item), write(item))));
}
