namespace Tarrowind.GameCore.JsonPatching;

public enum JsonPatchError
{
    None = 0,

    /// <summary>The patch is invalid. None of it was applied.</summary>
    InvalidPatch = 1,
    OperationFail = 2,
}

/// <param name="result">The changed copy. Don't use it after a failure: the patch may be half applied.</param>
public readonly record struct JsonPatchResult(JSONNode result, JsonPatchError error, string? message)
{
    public bool IsSuccess => error == JsonPatchError.None;
}

/// <summary>
/// Applies patches in the format of RFC 6902 to JSON documents. Unlike in the standard, only "replace" can overwrite a member,
/// and "test" compares texts: all objects and arrays count as equal.
/// </summary>
public static class JsonPatcher
{
    /// <summary>Applies the patch to a copy: neither the target nor the patch is changed.</summary>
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
