namespace Tarrowind.Bulwarth.Battle.Model.Components.Selectors;

/// <summary>On the entity that times when the next tower breaks.</summary>
public struct TowerDamageSelector;

/// <summary>On the entity that times when the next tower catches fire.</summary>
public struct TowerFireSelector;
