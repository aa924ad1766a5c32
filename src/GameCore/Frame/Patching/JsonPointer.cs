using System.Globalization;

namespace Tarrowind.GameCore.JsonPatching;

/// <summary>One name or number on the way through a document.</summary>
public readonly record struct JsonPointerNode(string node)
{
    public bool IsEndOfArray => node == "-";

    /// <summary>Null when it is none.</summary>
    public int? AsIndex =>
        long.TryParse(node, NumberStyles.Integer, CultureInfo.InvariantCulture, out var index) && index >= 0
            ? (int)Math.Min(index, int.MaxValue)
            : null;

    public override string ToString() => node;
}

/// <summary>
/// The way to a value: <c>/clans/0/name</c>. Names are taken as they stand, so none with a slash in it can be reached.
/// </summary>
public sealed class JsonPointer(IReadOnlyList<JsonPointerNode> nodes)
{
    private const char Separator = '/';

    /// <summary>The way to what holds the value.</summary>
    public JsonPointer Parent => new([.. nodes.SkipLast(1)]);

    public JsonPointerNode LastNode => nodes[^1];

    public static JsonPointer? Parse(JSONNode node) =>
        node == null ? null : new([.. node.Text!.Split(Separator).Select(static name => new JsonPointerNode(name))]);

    /// <returns>A node that equals null when there is nothing.</returns>
    public JSONNode Traverse(JSONNode target)
    {
        var found = target;
        // In front of the first slash there is nothing to look for.
        foreach (var node in nodes.Skip(nodes is [{ node: "" }, ..] ? 1 : 0))
            found = found.IsArray && node.AsIndex is { } index ? found[index] : found[node.node];
        return found;
    }

    public override string ToString() => string.Join(Separator, nodes);
}
