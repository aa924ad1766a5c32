/*
 * Guards the order in which the battle's systems run, which decides whether one system sees the
 * work of another in the same tick. Each row of Pairs names an earlier system, a later one and the
 * harm done if they change places. The test builds a battle, lists the types of its systems in the
 * installer's order and compares two positions. Only the relative order counts, so other systems
 * may stand between the two.
 */
using Tarrowind.Bulwarth.Battle.Model.Systems;
using Tarrowind.Bulwarth.Battle.Model.Systems.Booster;
using Tarrowind.Bulwarth.Battle.Model.Systems.Buildings;
using Tarrowind.Bulwarth.Battle.Model.Systems.Enemies;
using Tarrowind.Bulwarth.Battle.Model.Systems.GoldHeap;
using Tarrowind.Bulwarth.Battle.Model.Systems.Inventories;
using Tarrowind.Bulwarth.Battle.Model.Systems.Movements;
using Tarrowind.Bulwarth.Battle.Model.Systems.Sequencing;
using Tarrowind.Bulwarth.Battle.Model.Systems.Tasks;
using Tarrowind.Bulwarth.Battle.Model.Systems.Units;

namespace Tarrowind.Bulwarth.Tests.Battle;

/// <summary>
/// Several rows form chains. GoldHeapSystem comes before TakeGoldTaskSystem, that one before
/// CheckTasksOnVictorySystem, and that one before CheckVictorySystem, so a heap collected in the
/// last tick still counts when the victory is judged. Each link has its own row, and a failure
/// therefore names the link that broke.
/// </summary>
public sealed class BattleSystemsOrderTests
{
    /// <summary>Pairs of systems in the order in which they must run, and what happens otherwise.</summary>
    public static TheoryData<Type, Type, string> Pairs => new()
    {
        // Setting up the field.
        { typeof(CreateTaskSystem), typeof(CreateGoldGuaranteeSystem), "bad luck alone can fail the task" },
        { typeof(CreateEnemiesSystem), typeof(CreateGoldGuaranteeSystem), "there is nobody to leave the gold" },
        { typeof(CreateGoldGuaranteeSystem), typeof(CreateTrophyGuaranteeSystem), "an enemy that owes a trophy leaves gold" },
        { typeof(CreateCommandantSystem), typeof(CreateInventorySystem), "the commandant has no hands" },
        { typeof(CreateCommandantSystem), typeof(CreatePermanentBoostersSystem), "there is nobody to carry the boosters" },
        { typeof(CreateBattlePlatformSystem), typeof(GridWaypointSystem), "ways lead through towers that are not built yet" },
        { typeof(CreateBattlePlatformSystem), typeof(InventoryTutorialSystem), "the lesson's defenders have no towers" },
        { typeof(CreateWallSystem), typeof(TutorialBoosterSystem), "the lesson begins with a whole wall" },

        // Taps and errands.
        { typeof(BattlePlatformForcedClickSystem), typeof(CancellationByClickSystem), "the tap is used up already" },
        { typeof(ItemProductionSystem), typeof(TakeProducedItemSystem), "a tap on an idle hospital calls the commandant" },
        { typeof(PlacementSequencingSystem), typeof(SequencingSystem), "a place has its turn again after the visit" },

        // Defenders.
        { typeof(WallUnitInventorySystem), typeof(WallUnitTimingSystem), "a request is over before its time begins" },
        { typeof(WallUnitTimingSystem), typeof(UnitItemsEndSystem), "a request is over before its time begins" },
        { typeof(SelectEnemyForAttackSystem), typeof(WallUnitAttackSystem), "a critical hit can meet an enemy who is gone" },
        { typeof(UnitItemsEndSystem), typeof(PlatformDeadUnitSystem), "the platform of the dead stays taken" },
        { typeof(WallUnitTowerDestroyingSystem), typeof(PlatformDeadUnitSystem), "the platform of the dead stays taken" },

        // Boosters.
        { typeof(UpdateBoosterAmountSystem), typeof(CheckBoostersAvailabilitySystem), "an early booster is blocked for good" },

        // The battle's end.
        { typeof(GoldHeapSystem), typeof(TakeGoldTaskSystem), "the last heap does not count" },
        { typeof(TakeGoldTaskSystem), typeof(CheckTasksOnVictorySystem), "the last heap does not count" },
        { typeof(TakeTrophyTaskSystem), typeof(CheckTasksOnVictorySystem), "the last trophy does not count" },
        { typeof(NoDelaysTaskSystem), typeof(CheckTasksOnVictorySystem), "the last delivery does not count" },
        { typeof(DropInventoryItemSystem), typeof(DontThrowTaskSystem), "the item has vanished before anybody noticed" },
        { typeof(CheckHealthSystem), typeof(CheckTasksOnVictorySystem), "the wave is won with a task unfinished" },
        { typeof(CheckTasksOnVictorySystem), typeof(CheckVictorySystem), "the wave is won with a task unfinished" },
    };

    /// <summary>
    /// Each row runs as a case of its own, so one wrong pair does not hide the others.
    /// </summary>
    [Theory]
    [MemberData(nameof(Pairs))]
    public void A_rule_runs_after_those_that_it_relies_on(Type first, Type second, string otherwise)
    {
        // GetType gives the exact runtime type. A system that is replaced by a subclass is not
        // found under its old type, and its rows have to be changed with it.
        var order = new TestBattle().Installer.Create().Select(static system => system.GetType()).ToList();

        // IndexOf gives -1 for a type that is missing, and -1 is smaller than any real position.
        // Without this check a removed first system would pass as being in order. A missing second
        // system needs no such check, because no position is below -1 and the comparison fails by
        // itself.
        Assert.Contains(first, order);
        Assert.True(order.IndexOf(first) < order.IndexOf(second),
            $"{first.Name} must run before {second.Name}. Otherwise {otherwise}.");
    }
}
