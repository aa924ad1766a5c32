using Tarrowind.Bulwarth.Battle.View.Towers;

namespace Tarrowind.Bulwarth.Battle.View.Components;

// The views of towers and buildings.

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

/// <summary>The number in the commandant's queue. On all towers and open buildings.</summary>
public struct SequenceIndicatorView
{
    public SequenceIndicator view;
}

/// <summary>The progress bar of the work at a building or tower.</summary>
public struct ActionProgressView
{
    public Gauge view;
}
