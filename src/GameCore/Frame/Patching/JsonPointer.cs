using System.Globalization;

namespace Tarrowind.GameCore.JsonPatching;

/// <summary>One step of a <see cref="JsonPointer"/>: a member's name or an array index.</summary>
public readonly record struct JsonPointerNode(string node)
{
    public bool IsEndOfArray => node == "-";

    /// <summary>This step as an array index; null if it isn't one.</summary>
    public int? AsIndex =>
        long.TryParse(node, NumberStyles.Integer, CultureInfo.InvariantCulture, out var index) && index >= 0
            ? (int)Math.Min(index, int.MaxValue)
            : null;

    public override string ToString() => node;
}

/// <summary>
/// The path to a value, such as <c>/clans/0/name</c>. Names aren't unescaped, so one with a slash can't be reached.
/// </summary>
public sealed class JsonPointer(IReadOnlyList<JsonPointerNode> nodes)
{
    private const char Separator = '/';

    /// <summary>The path to the object or array that contains the value.</summary>
    public JsonPointer Parent => new([.. nodes.SkipLast(1)]);

    public JsonPointerNode LastNode => nodes[^1];

    public static JsonPointer? Parse(JSONNode node) =>
        node.IsAbsent() ? null : new([.. node.Text!.Split(Separator).Select(static name => new JsonPointerNode(name))]);

    /// <returns>An absent node if nothing is there.</returns>
    public JSONNode Traverse(JSONNode target)
    {
        var found = target;
        // The part before the first slash is empty, so it is skipped.
        foreach (var node in nodes.Skip(nodes is [{ node: "" }, ..] ? 1 : 0))
            found = found.IsArray && node.AsIndex is { } index ? found[index] : found[node.node];
        return found;
    }

    public override string ToString() => string.Join(Separator, nodes);
}
