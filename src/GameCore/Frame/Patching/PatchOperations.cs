/*
 * Carries out the steps of a patch on the document itself. Steps that change something look up the
 * container of the path's last node, then branch on whether it is an object or an array; the test
 * step looks up the value itself. Each returns null or a message, which Execute prefixes with the
 * name given to the base class. Nothing is rolled back, so JsonPatcher passes in a copy.
 */
namespace Tarrowind.GameCore.JsonPatching;

public sealed class PatchAddOperation(JsonPointer path, JSONNode value) : PatchOperation("AddFail")
{
    // Cloned, so that later steps can't change the patch.
    protected override string? Change(JSONNode target) => Insert(target, path, value.Clone(), "insert", "at", "in");
}

public sealed class PatchCopyOperation(JsonPointer fromPath, JsonPointer toPath) : PatchOperation("CopyFail")
{
    protected override string? Change(JSONNode target)
    {
        var found = fromPath.Traverse(target);
        // Without the clone, both places would share one node, and a later step that changes one
        // would change the other.
        return found.IsAbsent() ? "Element to copy not found" : Insert(target, toPath, found.Clone(), "copy", "to", "to");
    }
}

public sealed class PatchMoveOperation(JsonPointer fromPath, JsonPointer toPath) : PatchOperation("MoveFail")
{
    protected override string? Change(JSONNode target)
    {
        var parent = fromPath.Parent.Traverse(target);
        var last = fromPath.LastNode;
        // Taken out before the target path is resolved, so that path must fit the shortened array:
        // moving /0 to /2 in [a, b, c] gives [b, c, a]. If the insertion then fails, the node
        // stays removed.
        var taken = parent.IsArray ? parent.Remove(last.AsIndex ?? -1) : parent.Remove(last.node);
        return taken is null ? "Node to move not found" : Insert(target, toPath, taken, "move", "to", "to");
    }
}

public sealed class PatchRemoveOperation(JsonPointer path) : PatchOperation("RemoveFail")
{
    protected override string? Change(JSONNode target)
    {
        var parent = path.Parent.Traverse(target);
        var last = path.LastNode;
        if (parent.IsAbsent())
            return "No object to remove from";
        if (parent.IsObject)
            return parent.Remove(last.node) is null ? $"No node {last} in target" : null;
        if (!parent.IsArray)
            return $"Can't remove from {path}";
        if (last.IsEndOfArray)
            return "Can't remove from end of array";
        if (last.AsIndex is not { } index)
            return "Invalid index";
        // An index past the end is caught here, by the null result.
        return parent.Remove(index) is null ? $"Fail array remove at index {last}" : null;
    }
}

public sealed class PatchReplaceOperation(JsonPointer path, JSONNode value) : PatchOperation("ReplaceFail")
{
    protected override string? Change(JSONNode target)
    {
        var parent = path.Parent.Traverse(target);
        var last = path.LastNode;
        if (parent.IsAbsent())
            return "No object to replace in";
        if (parent.IsObject)
        {
            // Assigning to a missing name would add it, so it is refused first.
            if (!parent.Has(last.node))
                return $"No node {last} in target";
            parent[last.node] = value.Clone();
            return null;
        }

        if (!parent.IsArray)
            return $"Can't replace in {path}";
        if (last.IsEndOfArray)
            return "Can't replace end of array";
        if (last.AsIndex is not { } index)
            return "Invalid index";
        // Stricter than adding: in [a, b], index 2 fails here, but Insert would append.
        if (index >= parent.Count)
            return $"Fail array replace at index {last}";
        parent[index] = value.Clone();
        return null;
    }
}

public sealed class PatchTestOperation(JsonPointer path, JSONNode value) : PatchOperation("TestFail")
{
    protected override string? Change(JSONNode target)
    {
        var found = path.Traverse(target);
        if (found.IsAbsent())
            return "Element to test not found";
        var isSame = !value.IsAbsent() && string.Equals(found.Text, value.Text, StringComparison.InvariantCulture);
        return isSame ? null : "Value comparison failed";
    }
}
