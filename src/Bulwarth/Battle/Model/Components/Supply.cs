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

// On the commandant.

/// <summary>On his way to a defender, or with him.</summary>
public struct SuppliesItem
{
    public long platformId;
}

/// <summary>The defender beside him has asked only now, so he is not to blame for what he holds.</summary>
public struct NoRequests;

/// <summary>Stands with a defender and holds something else. For the views, which remove it.</summary>
public struct WrongItem
{
    public InventoryItemType neededItem;
}

/// <summary>The views tell the player of the <see cref="WrongItem"/>.</summary>
public struct HintShowed;
