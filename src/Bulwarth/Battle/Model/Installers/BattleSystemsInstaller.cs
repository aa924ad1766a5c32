using Tarrowind.Bulwarth.Battle.Model.Systems;
using Tarrowind.Engine.Entities;

namespace Tarrowind.Bulwarth.Battle.Model.Installers;

/// <summary>Hands the rules of a battle what they need.</summary>
public sealed class BattleSystemsInstaller(BattleWorld world)
{
    /// <summary>
    /// Every rule of a battle, in the order in which they run. What one changes, those below see in the same run and those above
    /// in the next. The rules that fill the world do so once, in this order too.
    /// </summary>
    public IReadOnlyList<ISystem> Create() =>
    [
        new TimerUpdateSystem(world),
        new PerformsActionSystem(world),
    ];
}
