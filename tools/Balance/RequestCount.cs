using Tarrowind.Bulwarth.Battle.Model.Components.Supply.Colors;
using Tarrowind.Bulwarth.Battle.Model.Components.Units;
using Tarrowind.Bulwarth.Battle.Model.Systems.Utilities;

namespace Tarrowind.Balance;

/// <summary>Counts what defenders ask for, and how much of it comes in time.</summary>
internal sealed class RequestCount(BattleWorld world)
{
    private readonly Filter defenders = world.Filter<WallUnit>().With<AssignedToPlatform>();

    /// <summary>Defenders with an open request, and whether their timer is still green.</summary>
    private readonly Dictionary<Entity, bool> asking = [];

    /// <summary>Requests that were served or given up.</summary>
    public int All { get; private set; }

    /// <summary>Requests that were served while their timer was green.</summary>
    public int Green { get; private set; }

    /// <summary>Call this after each tick.</summary>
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
