using Tarrowind.Bulwarth.Battle.Model;
using Tarrowind.Engine.Entities;

namespace Tarrowind.Bulwarth.Battle.View;

/// <summary>Hands the views of a battle what they need.</summary>
public sealed class BattleViewInstaller(BattleSession battle, BattleField field)
{
    /// <summary>Everything that shows a battle, in the order in which it follows the rules, after each of their runs.</summary>
    public IReadOnlyList<ISystem> Create()
    {
        _ = field;
        return [new MissingFigures(battle.World)];
    }
}
