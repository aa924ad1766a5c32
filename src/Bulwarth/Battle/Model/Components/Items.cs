namespace Tarrowind.Bulwarth.Battle.Model.Components.Items;

/// <summary>The hand is full. One of the components below says of what.</summary>
public struct Item;

public struct ArrowsItem;

public struct BottleItem;

public struct ProjectileItem;

public struct FirstAidItem;

public struct WaterItem;

public struct MagicHealItem;
