using Tarrowind.Bulwarth.Battle.View.Towers;

namespace Tarrowind.Bulwarth.Battle.View.Components;

// What shows an entity on the field.

public struct TowerView
{
    public TowerController controller;
    public TowerSigns signs;
}

public struct BuildingView
{
    public BuildingController controller;
    public BuildingSigns signs;
}

/// <summary>On everything that the commandant can be sent to.</summary>
public struct SequenceIndicatorView
{
    public SequenceIndicator view;
}

/// <summary>Shows how far the work at a building or tower has come.</summary>
public struct ActionProgressView
{
    public Gauge view;
}
