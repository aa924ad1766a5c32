namespace Tarrowind.GameCore.JsonPatching;

/// <summary>One step of a patch.</summary>
/// <param name="error">The name of this operation's failures in error messages.</param>
public abstract class PatchOperation(string error)
{
    /// <returns>Null if the node isn't a valid operation.</returns>
    public static PatchOperation? Read(JSONNode node)
    {
        var path = JsonPointer.Parse(node["path"]);
        var from = JsonPointer.Parse(node["from"]);
        var value = node["value"];
        var hasValue = value.Kind != JSONKind.None;
        return node["op"].Text!.ToLowerInvariant() switch
        {
            _ when path == null => null,
            "add" when hasValue => new PatchAddOperation(path, value),
            "remove" => new PatchRemoveOperation(path),
            "replace" when hasValue => new PatchReplaceOperation(path, value),
            "copy" when from != null => new PatchCopyOperation(from, path),
            "move" when from != null => new PatchMoveOperation(from, path),
            "test" when hasValue => new PatchTestOperation(path, value),
            _ => null,
        };
    }

    /// <returns>An error message; null after success.</returns>
    public string? Execute(JSONNode target) =>
        (target.IsAbsent() ? "Target is null" : Change(target)) is { } fault ? $"Patch operation fail - {error}: {fault}" : null;

    /// <returns>What went wrong; null after success.</returns>
    protected abstract string? Change(JSONNode target);

    /// <summary>Adds a new member or array element. The last three parameters are only for error messages.</summary>
    protected static string? Insert(JSONNode target, JsonPointer path, JSONNode value, string verb, string at, string into)
    {
        var parent = path.Parent.Traverse(target);
        var last = path.LastNode;
        if (parent.IsAbsent())
            return $"No object to {verb} to";
        if (parent.IsObject)
        {
            if (parent.Has(last.node))
                return $"{last} already exists";
            parent[last.node] = value;
            return null;
        }

        if (!parent.IsArray)
            return $"Can't {verb} {into} {path}";
        if ((last.IsEndOfArray ? parent.Count : last.AsIndex) is not { } index)
            return "Invalid index";
        if (index > parent.Count)
            return $"Fail array {verb} {at} index {last}";
        parent.Add(value);
        for (var i = parent.Count - 1; i > index; i--)
            (parent[i], parent[i - 1]) = (parent[i - 1], parent[i]);
        return null;
    }
}
