/*
 * Checks what the hurricane and the magic wand do in the middle of a battle, and what a tap on an
 * empty booster does. A test arranges the field, puts the booster into State.instantBooster and
 * runs the battle, whose systems pick it up from there. The state of the field at that moment
 * matters, so defenders, ruins, errands and waiting enemies are set up and run in before the
 * booster is set.
 */
using Tarrowind.Bulwarth.Battle.Model.Components.Store;

namespace Tarrowind.Bulwarth.Tests.Battle;

public sealed class BoosterTests
{
    [Fact]
    public void A_hurricane_hurts_those_on_the_field_and_blows_them_back_to_march_again()
    {
        var battle = new TestBattle();
        // This enemy has arrived and is attacking: his wait is finished and he has both OnPosition
        // and CanAttack, so the storm has something to take from him.
        var enemy = battle.AddEnemy(x: 216);
        battle.World.Set(enemy, new PerformsAction { finished = true });
        battle.World.Set(enemy, new Movable { moveSpeed = 60 });
        battle.World.Set(enemy, new AttackRadius { distance = 40 });
        battle.World.Add<OnPosition>(enemy);
        battle.World.Add<CanAttack>(enemy);
        var late = battle.AddEnemy(x: -60);
        // An unfinished wait of 1000 seconds means that this enemy has not appeared yet, so the
        // storm must pass him by.
        battle.World.StartAction(late, 1000);

        battle.State.instantBooster = BoosterType.Hurricane;
        battle.Run(0.5f);

        var hurricane = battle.Config.Booster(BoosterType.Hurricane);
        // The damage is a share of health that depends on the castle. A share of 0.3, for example,
        // would leave 70 of 100.
        Assert.Equal(100 * (1 - hurricane.damageByCastle[1]), battle.World.Get<Health>(enemy).currentAmount, 0.1f);
        Assert.Equal(100, battle.World.Get<Health>(late).currentAmount);
        Assert.True(battle.World.Get<Position>(enemy).position.X < 200);
        Assert.False(battle.World.Has<CanAttack>(enemy));

        // Thirty seconds are time enough to march back and attack again. The speed must then be
        // the configured one, not one left over from the storm.
        battle.Run(30);
        Assert.True(battle.World.Has<CanAttack>(enemy));
        Assert.Equal(battle.Config.collections.enemies[1].moveSpeed, battle.World.Get<Movable>(enemy).moveSpeed);
    }

    [Fact]
    public void A_hurricane_takes_no_more_health_than_there_is()
    {
        var battle = new TestBattle();
        var enemy = battle.AddEnemy();
        // With 1 health left, the storm's damage is larger than what the enemy has. If the whole
        // damage were taken from the army's total, it would end below the 100 that belong to the
        // wave's own enemy.
        battle.World.Get<Health>(enemy).currentAmount = 1;
        battle.World.Set(enemy, new PerformsAction { finished = true });
        battle.World.Add<Movable>(enemy);

        battle.State.instantBooster = BoosterType.Hurricane;
        battle.Run();

        // Only the wave's own enemy is left, who hasn't appeared yet.
        Assert.Equal(100, battle.World.Get<Health>(battle.Only<Enemies>()).currentAmount);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_first_wave_of_the_hurricane_begins_in_ruins_for_a_player_whom_the_tutorial_leads(bool isLed)
    {
        // Without lessons no tutorial leads the player, and the same wave must then begin with at
        // least one platform standing.
        var player = new WorldManagers(TestConfiguration.Load(), lessons: isLed ? TutorialConfig.LoadBuiltIn() : null)
        {
            Battles = { Level = 15, CastleWave = 15 },
        };

        var battle = new UnwatchedBattle(player);

        Filter standing = battle.World.Filter<BattlePlatform>().Without<Deferred>().Without<Destroying>();
        Assert.Equal(isLed, standing.IsEmpty);
        Assert.Equal((0, 0), (battle.Save.BoosterMagicWandAmount, battle.Save.BoosterHurricaneAmount));
    }

    [Fact]
    public void A_magic_wand_repairs_grants_and_mans_everything()
    {
        var battle = new TestBattle();
        // The defender on 201 has an open request with time still running, and 203 is in ruins, so
        // the wand meets a request, a ruin and empty platforms at once.
        var defender = battle.AddDefender(201);
        battle.World.Add<RequiresFirstAid>(defender);
        battle.World.StartAction(defender, 100);
        battle.World.Add<Destroying>(battle.Place(203));

        battle.State.instantBooster = BoosterType.MagicWand;
        battle.Run(0.5f);

        Assert.False(battle.World.HasOpenRequest(defender));
        Assert.False(battle.World.Has<Destroying>(battle.Place(203)));
        Filter manned = battle.World.Filter<BattlePlatform>().With<HasAssignedUnit>();
        Filter units = battle.World.Filter<WallUnit>().With<AssignedToPlatform>();
        // Equal counts mean one defender for each platform: 201 has kept its own and has not been
        // given a second.
        Assert.Equal((6, 6), (manned.Count, units.Count));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_defender_stays_on_a_tower_that_the_magic_wand_repairs_in_time(bool isHurt)
    {
        var battle = new TestBattle();
        var defender = battle.AddDefender(201);
        if (isHurt)
            battle.World.Add<RequiresFirstAid>(defender);
        // The tower begins to fall with the defender still on it, and half a second later he can
        // still be saved.
        battle.World.Add<Destroying>(battle.Place(201));
        battle.Run(0.5f);

        // The battle pauses while the player is asked whether to use the wand.
        battle.State.HoldPause(this);
        // No tick passes during the pause, so these three seconds must not bring the defender's
        // end any closer.
        battle.Run(3);
        battle.State.HoldPause(this, false);
        battle.State.instantBooster = BoosterType.MagicWand;
        // Runs on well past the repair, so that a defender who was still bound to leave or die
        // would have done so before the checks.
        battle.Run(3);

        Assert.True(defender.IsAlive);
        Assert.Equal(201, battle.World.Get<AssignedToPlatform>(defender).platformId);
        Assert.False(battle.World.Has<MovesToPosition>(defender));
    }

    [Fact]
    public void A_magic_wand_leaves_the_commandant_no_errand()
    {
        var battle = new TestBattle();
        var armory = battle.Place((long)BuildingType.Armory);
        var guild = battle.Place((long)BuildingType.Guild);
        // The first tap gives the commandant an errand and the second one waits behind it. The
        // wand must clear both.
        battle.Tap(armory);
        battle.Tap(guild);
        battle.Run(0.2f);

        battle.State.instantBooster = BoosterType.MagicWand;
        battle.Run(0.2f);

        Assert.False(battle.World.Has<Queued>(armory));
        Assert.False(battle.World.Has<Queued>(guild));
    }

    [Fact]
    public void Nobody_is_sent_to_a_platform_for_which_the_magic_wand_has_called_a_defender()
    {
        var battle = new TestBattle();
        // This defender is put together by hand. He can walk, is selected and has no platform, so
        // a tap on a free platform would send him there.
        var own = battle.World.NewEntityWithId();
        battle.World.Set(own, new UnitType { type = WallUnitType.Archer });
        battle.World.Set(own, new WallUnit { minAttackDuration = 10, maxAttackDuration = 10 });
        battle.World.Set(own, new Movable { moveSpeed = 100 });
        battle.World.Add<Position>(own);
        battle.World.Add<Selected>(own);

        battle.State.instantBooster = BoosterType.MagicWand;
        battle.Run();
        // The wand's defenders appear one per tick, so this platform is still waiting for its own.
        battle.Tap(battle.Place(206));
        battle.Run(1);

        Assert.False(battle.World.Has<AssignedToPlatform>(own));
    }

    [Fact]
    public void A_tap_on_a_booster_that_has_run_out_asks_for_the_store()
    {
        var battle = new TestBattle();
        Filter buttons = battle.World.Filter<Tarrowind.Bulwarth.Battle.Model.Components.Booster.Booster>();
        // The first tick comes before the tap, so that the systems have run once over the buttons.
        // A new player has no boosters, which makes any button an empty one.
        battle.Run();
        battle.Tap(buttons.First);
        battle.Run();

        Assert.True(battle.World.Has<OpenRequest>(battle.Only<Store>()));
        // The tap has to be used up, or the same click would be handled again in later ticks.
        Assert.False(battle.World.Has<Clicked>(buttons.First));
    }
}
