namespace Tarrowind.GameCore.JsonPatching;

public enum JsonPatchError
{
    None = 0,

    /// <summary>The patch cannot be read. Nothing of it was done.</summary>
    InvalidPatch = 1,
    OperationFail = 2,
}

/// <param name="result">The changed copy. After a failure it is half done, and must not be used.</param>
public readonly record struct JsonPatchResult(JSONNode result, JsonPatchError error, string? message)
{
    public bool IsSuccess => error == JsonPatchError.None;
}

/// <summary>
/// Changes JSON documents by patches in the form of RFC 6902. Unlike there, only "replace" changes a
/// member that exists, and "test" compares values by their text.
/// </summary>
public static class JsonPatcher
{
    /// <summary>Neither of the two documents is changed.</summary>
    public static JsonPatchResult ApplyTo(JSONNode target, JSONNode patchData)
    {
        var result = target.Clone();
        var operations = patchData.Select(PatchOperation.Read).ToList();
        if (!patchData.IsArray || operations.Contains(null))
            return new(result, JsonPatchError.InvalidPatch, null);

        foreach (var operation in operations)
            if (operation!.Execute(result) is { } failure)
                return new(result, JsonPatchError.OperationFail, failure);
        return new(result, JsonPatchError.None, null);
    }
}
