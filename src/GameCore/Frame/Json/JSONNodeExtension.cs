using System.Diagnostics.CodeAnalysis;

namespace Tarrowind.GameCore.Frame.Json;

/// <summary>Readers that return a fallback if the node is absent.</summary>
public static class JSONNodeExtension
{
    /// <summary>True for a null reference, a placeholder and a JSON null. <c>node is null</c> only finds the first.</summary>
    public static bool IsAbsent([NotNullWhen(false)] this JSONNode? node) =>
        node is null or { Kind: JSONKind.None or JSONKind.Null };

    public static string? GetStringOrDefault(this JSONNode? node, string? fallback) => node.IsAbsent() ? fallback : node.Text;

    /// <summary>The text, or a fallback that is never null.</summary>
    public static string TextOr(this JSONNode? node, string fallback) => node.GetStringOrDefault(null) ?? fallback;

    public static int GetIntOrDefault(this JSONNode? node, int fallback) => node.IsAbsent() ? fallback : node.AsInt();

    public static long GetLongOrDefault(this JSONNode? node, long fallback) => node.IsAbsent() ? fallback : node.AsLong();

    public static ulong GetULongOrDefault(this JSONNode? node, ulong fallback) =>
        node.IsAbsent() ? fallback : ulong.TryParse(node.Text, out var value) ? value : 0;

    public static float GetFloatOrDefault(this JSONNode? node, float fallback) => node.IsAbsent() ? fallback : node.AsFloat();

    public static double GetDoubleOrDefault(this JSONNode? node, double fallback) => node.IsAbsent() ? fallback : node.AsDouble();

    public static bool GetBoolOrDefault(this JSONNode? node, bool fallback) => node.IsAbsent() ? fallback : node.AsBool();
}
