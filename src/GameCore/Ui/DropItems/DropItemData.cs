namespace Tarrowind.GameCore.Features.DropItemSystem;

/// <summary>Some items that pop out at one point, such as coins that the player has won.</summary>
/// <param name="globalPos">
/// Where the items pop out: in the world that the camera shows or, without a camera, on the device screen.
/// </param>
/// <param name="targetCamera">The camera that shows the position, if any.</param>
/// <param name="separationRadius">How far the items spread, in units; 0 for the default.</param>
/// <param name="pauseBetweenItems">Seconds from one item to the next; -1 for the default.</param>
public abstract class BaseDropItemData(Vector2 globalPos, Camera? targetCamera, float separationRadius, float pauseBetweenItems)
{
    public float SeparationRadius => separationRadius;

    public float PauseBetweenItems => pauseBetweenItems;

    public abstract int MinItemsCount { get; }

    /// <summary>Exclusive, unless it equals the minimum.</summary>
    public abstract int MaxItemsCount { get; }

    public virtual int RandomItemsCount =>
        MaxItemsCount > MinItemsCount ? Random.Shared.Next(MinItemsCount, MaxItemsCount) : MinItemsCount;

    internal Vector2 OnScreen => targetCamera?.ToScreen(globalPos) ?? globalPos;
}

/// <param name="itemTag">The kind of items. Only a builder and receivers with the same tag handle them.</param>
/// <inheritdoc cref="BaseDropItemData(Vector2, Camera?, float, float)"/>
public abstract class DropItemData(
    string itemTag, Vector2 globalPos, Camera? targetCamera, float separationRadius, float pauseBetweenItems)
    : BaseDropItemData(globalPos, targetCamera, separationRadius, pauseBetweenItems)
{
    public string DropTag => itemTag;
}
