using Tarrowind.Bulwarth.Battle.Model.Components.Tasks;

namespace Tarrowind.Bulwarth.Battle.Model.Systems;

/// <summary>A defender who waits for an item turns green, then yellow, then red. From yellow on, he deals less damage.</summary>
public sealed class UnitHealthAttackMultiplySystem(BattleWorld world, GameConfiguration config) : ISystem
{
    private readonly Filter units = world.Filter<WallUnit>().With<AssignedToPlatform>();

    public void Run()
    {
        var factors = config.data.unitsCommon;
        foreach (var unit in units)
        {
            if (!world.HasOpenRequest(unit))
            {
                world.Get<UnitEndItemAttackMultiplier>(unit).multValue = 1;
                world.LoseColor(unit);
            }
            else if (world.IsBusy(unit))
            {
                switch (world.PatienceOf(unit).Color)
                {
                    case PatienceColor.Green:
                        Turn<GreenTimer, YellowTimer, RedTimer>(unit, factors.firstAttackMp);
                        break;
                    case PatienceColor.Yellow:
                        Turn<YellowTimer, GreenTimer, RedTimer>(unit, factors.midAttackMp);
                        break;
                    case PatienceColor.Red:
                        Turn<RedTimer, GreenTimer, YellowTimer>(unit, factors.lastAttackMp);
                        break;
                }
            }
        }
    }

    /// <summary>Gives the defender the colour <typeparamref name="TColor"/>. A change is marked for the tasks to count.</summary>
    private void Turn<TColor, TOther, TThird>(Entity unit, float factor)
        where TColor : struct where TOther : struct where TThird : struct
    {
        if (!world.Has<TColor>(unit))
            world.Add<TookForTask>(unit);
        world.Add<TColor>(unit);
        world.Del<TOther>(unit);
        world.Del<TThird>(unit);
        world.Get<UnitEndItemAttackMultiplier>(unit).multValue = factor;
    }
}
