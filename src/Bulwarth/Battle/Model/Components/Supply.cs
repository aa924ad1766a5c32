namespace Tarrowind.Bulwarth.Battle.Model.Components.Supply;

// What a defender asks for. On a platform: what the defender who appears there will ask for.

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

/// <summary>The defender asked when the commandant was already there, so <see cref="WrongItem"/> isn't added.</summary>
public struct NoRequests;

/// <summary>The commandant is with a defender, but without the item they need. The views add and remove it.</summary>
public struct WrongItem
{
    public InventoryItemType neededItem;
}

/// <summary>The views have shown their hint for the commandant's current stop, and won't repeat it.</summary>
public struct HintShowed;
