using Tarrowind.Bulwarth.Battle.Model.Components.Supply.Colors;
using Tarrowind.Bulwarth.Battle.Model.Components.Units;
using Tarrowind.Bulwarth.Battle.Model.Systems.Utilities;

namespace Tarrowind.Balance;

/// <summary>Looks on and counts what defenders ask for, and how soon it comes.</summary>
internal sealed class RequestCount(BattleWorld world)
{
    private readonly Filter defenders = world.Filter<WallUnit>().With<AssignedToPlatform>();

    /// <summary>Those who ask, and whether they are still green.</summary>
    private readonly Dictionary<Entity, bool> asking = [];

    /// <summary>Served, or given up.</summary>
    public int All { get; private set; }

    /// <summary>Served while they were green.</summary>
    public int Green { get; private set; }

    /// <summary>After each run.</summary>
    public void Update()
    {
        foreach (var defender in defenders)
            if (world.HasOpenRequest(defender))
                asking[defender] = !world.Has<YellowTimer>(defender) && !world.Has<RedTimer>(defender);

        foreach (var (defender, isGreen) in asking)
        {
            if (world.HasOpenRequest(defender))
                continue;
            asking.Remove(defender);
            All++;
            Green += isGreen && defender.IsAlive && !world.Has<Dead>(defender) ? 1 : 0;
        }
    }
}
