namespace Tarrowind.GameCore.Features.DropItemSystem;

/// <summary>A handful of things that pop out somewhere.</summary>
/// <param name="globalPos">Where: a place in the world that the camera shows, or without a camera on the device screen.</param>
/// <param name="targetCamera">The one that shows the place.</param>
/// <param name="separationRadius">How far they spread in units; 0 for the usual distance.</param>
/// <param name="pauseBetweenItems">Seconds from one to the next; -1 for the usual pause.</param>
public abstract class BaseDropItemData(Vector2 globalPos, Camera? targetCamera, float separationRadius, float pauseBetweenItems)
{
    public float SeparationRadius => separationRadius;

    public float PauseBetweenItems => pauseBetweenItems;

    public abstract int MinItemsCount { get; }

    /// <summary>One more than there can be, unless it equals the minimum.</summary>
    public abstract int MaxItemsCount { get; }

    public virtual int RandomItemsCount =>
        MaxItemsCount > MinItemsCount ? Random.Shared.Next(MinItemsCount, MaxItemsCount) : MinItemsCount;

    internal Vector2 OnScreen => targetCamera?.ToScreen(globalPos) ?? globalPos;
}

/// <param name="itemTag">Whose things they are: the same word as that of their builder and receivers.</param>
/// <inheritdoc cref="BaseDropItemData(Vector2, Camera?, float, float)"/>
public abstract class DropItemData(
    string itemTag, Vector2 globalPos, Camera? targetCamera, float separationRadius, float pauseBetweenItems)
    : BaseDropItemData(globalPos, targetCamera, separationRadius, pauseBetweenItems)
{
    public string DropTag => itemTag;
}
