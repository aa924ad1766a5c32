namespace Tarrowind.Bulwarth.Battle.Model.Components.Items;

/// <summary>The hand is full. Another component says what it holds.</summary>
public struct Item;

public struct ArrowsItem;

public struct BottleItem;

public struct ProjectileItem;

public struct FirstAidItem;

public struct WaterItem;

public struct MagicHealItem;
