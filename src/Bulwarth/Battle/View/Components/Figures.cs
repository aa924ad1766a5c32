using Tarrowind.Bulwarth.Battle.View.Loot;

namespace Tarrowind.Bulwarth.Battle.View.Components;

// The views of figures, shots and loot.

public struct WallUnitView
{
    public WallUnitController controller;
}

public struct CommandantView
{
    public CommandantController controller;
}

public struct EnemyView
{
    public EnemyUnitController controller;
}

public struct ShotView
{
    public ShotController controller;
}

/// <summary>The view of a gold heap or trophy.</summary>
public struct LootView
{
    public LootController controller;
}
