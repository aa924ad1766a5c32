namespace Tarrowind.GameCore.Frame.Json;

/// <summary>Readers that return a fallback if the node is missing or null.</summary>
public static class JSONNodeExtension
{
    public static string? GetStringOrDefault(this JSONNode? node, string? fallback) => node == null ? fallback : node!.Text;

    /// <summary>The text, or a fallback that is never null.</summary>
    public static string TextOr(this JSONNode? node, string fallback) => node.GetStringOrDefault(null) ?? fallback;

    public static int GetIntOrDefault(this JSONNode? node, int fallback) => node == null ? fallback : node!.AsInt();

    public static long GetLongOrDefault(this JSONNode? node, long fallback) => node == null ? fallback : node!.AsLong();

    public static ulong GetULongOrDefault(this JSONNode? node, ulong fallback) =>
        node == null ? fallback : ulong.TryParse(node!.Text, out var value) ? value : 0;

    public static float GetFloatOrDefault(this JSONNode? node, float fallback) => node == null ? fallback : node!.AsFloat();

    public static double GetDoubleOrDefault(this JSONNode? node, double fallback) => node == null ? fallback : node!.AsDouble();

    public static bool GetBoolOrDefault(this JSONNode? node, bool fallback) => node == null ? fallback : node!.AsBool();
}
