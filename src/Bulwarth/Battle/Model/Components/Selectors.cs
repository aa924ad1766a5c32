namespace Tarrowind.Bulwarth.Battle.Model.Components.Selectors;

/// <summary>Waits to break the next tower.</summary>
public struct TowerDamageSelector;

/// <summary>Waits to set the next tower on fire.</summary>
public struct TowerFireSelector;
