using System.Diagnostics.CodeAnalysis;

namespace Tarrowind.GameCore.Features.Save;

/// <summary>Tells saves from other documents, and from none: a save has all of these parts.</summary>
public sealed class SaveValidator(params string[] checkKeys)
{
    public bool Validate([NotNullWhen(true)] Save? save) => save?.Data is { } data && checkKeys.All(key => data[key] != null);
}
