namespace Tarrowind.Bulwarth.Battle.Model.Components.Items;

/// <summary>The hand is full, and one of the others tells of what.</summary>
public struct Item;

public struct ArrowsItem;

public struct BottleItem;

public struct ProjectileItem;

public struct FirstAidItem;

public struct WaterItem;

public struct MagicHealItem;
