namespace Tarrowind.GameCore.Adapters;

/// <summary>What a player needs a resource for, in words or pictures.</summary>
public sealed record ResourceDependInfo(string? text, IReadOnlyList<SpriteId>? sprites)
{
    public bool HasText => !string.IsNullOrEmpty(text);
}
