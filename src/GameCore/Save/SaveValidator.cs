using System.Diagnostics.CodeAnalysis;

namespace Tarrowind.GameCore.Features.Save;

/// <summary>Accepts a document as a save when it has all of these top-level keys.</summary>
public sealed class SaveValidator(params string[] checkKeys)
{
    public bool Validate([NotNullWhen(true)] Save? save) => save?.Data is { } data && checkKeys.All(key => !data[key].IsAbsent());
}
