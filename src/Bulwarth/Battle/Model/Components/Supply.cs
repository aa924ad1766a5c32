namespace Tarrowind.Bulwarth.Battle.Model.Components.Supply;

// What a defender asks for. A platform or building passes it on to the defender that it spawns.

public struct RequiresAmmo
{
    public InventoryItemType type;
}

public struct RequiresFirstAid;

public struct RequiresWater;

public struct RequiresMagicHeal;

/// <summary>The ammunition did not come in time: the defender walks home.</summary>
public struct AmmoEnded;

// On the commandant: his visits to defenders.

/// <summary>The commandant is on his way to a platform, or on it.</summary>
public struct SuppliesItem
{
    public long platformId;
}

/// <summary>Prevents <see cref="WrongItem"/>: the defender beside the commandant has only just asked.</summary>
public struct NoRequests;

/// <summary>The commandant is with a defender, but without the item they need. The views add and remove it.</summary>
public struct WrongItem
{
    public InventoryItemType neededItem;
}

/// <summary>The views have shown a hint at the commandant's current stop. One for each stop is enough.</summary>
public struct HintShowed;
