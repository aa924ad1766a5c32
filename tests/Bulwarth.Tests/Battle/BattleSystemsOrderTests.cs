using System.Text.RegularExpressions;

namespace Tarrowind.Bulwarth.Tests.Battle;

public sealed class BattleSystemsOrderTests
{
    /// <summary>All the rules of a battle. Much of how it plays lies in this order: change it with care.</summary>
    private const string Order = """
        TimerUpdate
        CreateWall CreateTask CreateEnemies CreateGoldGuarantee CreateTrophyGuarantee CreateBattlePlatform CreateCommandant
        CreateInventory CreatePermanentBoosters
        BattlePlatformForcedClick PerformsAction PlacementSequencing
        Barracks Armory Guild Warehouse Hospital Well Obelisk
        CancellationByClick WellItemProduction ObeliskItemProduction ItemProduction TakeProducedItem
        Sequencing SequencingCancellation
        GenerateNextUnitType SpawnWallUnit WallUnitClick BattlePlatformClick
        WallUnitStartUseItem WallUnitInventory WallUnitTiming UnitItemsEnd DropInventoryItem
        UnitAttackTowerBonus SelectEnemyForAttack WallUnitCriticalHit UnitShot EnemyShot UnitBoosterDamageMultiply WallUnitAttack
        WallUnitTowerDestroying WallUnitComeback WallUnitInterruptMove PlatformDeadUnit EnemiesAttack
        CommandantVictory CommandantStopping UnitMove UnitMarker
        SupplyAmmo SupplyFirstAid SupplyWater SupplyMagicHeal
        CommandantGoHome GridWaypoint CheckStore
        UpdateBoosterAmount CheckBoostersAvailability TakeHurricaneBooster TakeMagicWandBooster
        UseMagicWandBooster UseHurricaneBooster
        InventoryTutorial UnitAttackResolve EnemiesAttackResolve UnitHealthAttackMultiply
        ApplyDamage EnemiesMove UpdateEnemiesReady EnemiesDie GoldHeap TutorialBooster Trophy Hint TotalEnemiesHealth
        TowerDamageSelect TowerDestroyPreparation TowerFireSelect
        TowerDamageApply TowerDamageHeal TowerDamageTimeToHeal TowerDamageHealer
        CheckHealth OneHandTask YellowRedTask TowerTask TakeGoldTask NoDelaysTask TakeTrophyTask DontThrowTask
        CheckTasksOnVictory CheckFailedTask CheckVictory CheckDefeat
        DestroyingTowerOnDefeat TowerDamagePutOutFire
        """;

    [Fact]
    public void Rules_run_in_the_order_that_they_rely_on()
    {
        var systems = new TestBattle().Installer.Create().Select(system => system.GetType().Name.Replace("System", "")).ToList();
        Assert.Equal(Regex.Split(Order, @"\s+"), systems);
    }
}
