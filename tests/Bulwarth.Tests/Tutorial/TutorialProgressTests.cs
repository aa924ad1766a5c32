/*
 * Checks how the tutorial's progress is loaded, saved and reset, and which lessons come in which
 * situation. Tests of the bare rules get a TutorialManager from Load, which feeds it a made-up
 * save; tests of what the player meets let a Pupil run the headless game. Many of the latter
 * arrange the world in memory, write it with Shopping.Save and then call KillAndRestart. That
 * order matters: the restart builds new managers from the save, so unsaved changes are lost and
 * references taken earlier point to the old world.
 */
using Tarrowind.Bulwarth.City.UI.Controllers.Screens;
using Tarrowind.Bulwarth.World.Ads;
using Tarrowind.Bulwarth.World.Tutorial;

namespace Tarrowind.Bulwarth.Tests.Tutorial;

public class TutorialProgressTests
{
    /// <summary>
    /// What CurrentStepInMain yields once the main tutorial is over, so that it compares as later
    /// than any real step.
    /// </summary>
    private const int Past = int.MaxValue;

    /// <summary>
    /// Without a tutorial save, the level decides: 0 starts the lessons, 7 counts them as done.
    /// With one, is_complete outweighs step_id, a step beyond the script (900) counts as done, one
    /// before it (-4) becomes 0, and an unknown id is ignored.
    /// </summary>
    [Theory]
    [InlineData("a new player", 0, null, 0)]
    [InlineData("waves won before there were lessons", 7, null, Past)]
    [InlineData("in the middle", 3, """[{"tutorial_id":"MAIN","step_id":19,"is_complete":false}]""", 19)]
    [InlineData("completed", 0, """[{"tutorial_id":"MAIN","step_id":3,"is_complete":true}]""", Past)]
    [InlineData("a step beyond the script", 3, """[{"tutorial_id":"MAIN","step_id":900}]""", Past)]
    [InlineData("a step before the script", 0, """[{"tutorial_id":"MAIN","step_id":-4}]""", 0)]
    [InlineData("only a tutorial that is gone", 0, """[{"tutorial_id":"gone","step_id":5}]""", 0)]
    public void A_save_goes_on_where_it_makes_sense(string situation, int level, string? saved, int step)
    {
        var tutorial = Load(level, saved?.Replace("MAIN", TutorialManager.MainTutorialId));

        Assert.True(step == (int)tutorial.CurrentStepInMain(), $"{situation}: step {tutorial.CurrentStepInMain()}");
        // Whatever the save held, writing it again gives as many entries as the script has
        // tutorials, so "gone" adds none and missing ones are filled in.
        Assert.Equal(TutorialConfig.LoadBuiltIn().Tutorials.Count, tutorial.ToSaveData().Data.Count);
    }

    [Fact]
    public void A_tutorial_that_is_switched_off_closes_no_gate()
    {
        // The same level and save as a new player's, who would otherwise stand at step 0 with
        // lessons active.
        var tutorial = Load(level: 0, saved: null, isOn: false);

        Assert.True(tutorial.IsCommandantMovePermitted());
        Assert.Empty(tutorial.State.GetActiveTutorials());
    }

    [Theory]
    [InlineData(true, 2)]
    [InlineData(false, 0)]
    public void Only_a_won_battle_keeps_its_steps(bool isWon, int step)
    {
        var tutorial = Load(level: 0, saved: null);
        tutorial.CompleteStep(tutorial.Main!);
        tutorial.CompleteStep(tutorial.Main!);

        // Completed steps count at once but are only provisional: Reset returns to the last save.
        // With Save the two steps stay, without it the tutorial is back at 0.
        if (isWon)
            tutorial.Save();
        tutorial.Reset();

        // Compares the live position and the one that would be written. Data[0] is read as the
        // main tutorial's entry, so that must stay first.
        Assert.Equal((step, step), ((int)tutorial.CurrentStepInMain(), tutorial.ToSaveData().Data[0]["step_id"].AsInt()));
    }

    /// <summary>
    /// In its first wave, a building stays closed until its lesson. Steps that were missed earlier must not delay that lesson.
    /// </summary>
    [Theory]
    [InlineData(3, "ThrowerPanel")]
    [InlineData(5, "MagicianPanel")]
    [InlineData(8, "NeedFirstAidPanel")]
    [InlineData(11, "TowerDamagePanel")]
    [InlineData(16, "BoosterMagicPanel")]
    public void Missed_steps_never_hold_up_the_lesson_of_a_later_battle(int wave, string anchor)
    {
        var pupil = new Pupil();
        // Level counts the waves won, so for wave 8 both values become 7. No step is completed on
        // the way, which leaves those of the earlier waves missed.
        pupil.World.Battles.Level = pupil.World.Battles.CastleWave = wave - 1;

        pupil.Host.Show(new BattleScene(new BattleSession(pupil.World)));

        Assert.Equal(anchor, pupil.World.Tutorial.Main!.GetLastStep()!.TargetCanvas);
    }

    /// <summary>
    /// Lessons about hands ask the player to fill both or throw an item away. The tasks of some waves forbid that.
    /// </summary>
    [Fact]
    public void No_lesson_about_hands_comes_in_a_wave_that_forbids_it()
    {
        var waves = TestConfiguration.Load().collections.waves
            .Where(static wave => wave.tasks.useOneHand || wave.tasks.dontThrowItems).ToList();
        var lessons = TutorialConfig.LoadBuiltIn().Tutorials.SelectMany(static tutorial => tutorial.Steps)
            .Where(static step => step.TargetCanvas.Contains("Hand") || step.TargetCanvas.Contains("Inventory"));

        // Without such waves, the check below would pass without testing anything.
        Assert.NotEmpty(waves);
        // Both ends of a step's range count: one for waves 5 to 9 clashes with a forbidding wave
        // 9, but not with 10.
        Assert.All(waves, wave => Assert.DoesNotContain(lessons, step => step.FirstWave <= wave.Id && wave.Id <= step.LastWave));
    }

    [Theory]
    [InlineData(1, true)]
    [InlineData(2, false)]
    public void A_new_castle_is_announced_only_to_whoever_has_not_gone_there(int castle, bool isNew)
    {
        var pupil = new Pupil();
        var battles = pupil.World.Battles;
        // All 20 waves of the first castle are won, so only the castle the player is in decides
        // whether the news is due.
        battles.CastleWaves[1] = battles.Level = 20;
        battles.Castle = castle;
        pupil.World.Shopping.Save();
        pupil.KillAndRestart();

        Assert.Equal(isNew, pupil.Lessons!.Panels["MapUnlockedPanel"].Actions["OpenMap"].Find() != null);
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(1000, true)]
    public void After_a_lost_life_only_a_player_who_can_buy_upgrades_is_told_to(int gold, bool isTold)
    {
        var pupil = new Pupil();
        pupil.World.Battles.Level = pupil.World.Battles.CastleWave = 3;
        pupil.World.Shopping.AddMoney(gold);
        pupil.World.Shopping.Save();
        pupil.KillAndRestart();
        // The defeat comes after the restart, so that the running game sees it happen. It is in
        // wave 4, as three waves are won.
        pupil.World.Analytics.WaveEnded(BattleResult.Lose, 4, 0);
        pupil.World.Lives.Decrement();
        pupil.Host.Run(1);

        Assert.Equal(isTold, pupil.Lessons!.Panels["FirstDeathPanel"].Holds);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void After_a_lost_life_nobody_is_sent_to_a_wall_that_is_still_closed(int wave)
    {
        var pupil = new Pupil();
        var world = pupil.World;
        world.Battles.Level = wave - 1;
        world.Battles.CastleWave = wave - 1;
        world.Lives.State.Hearts = 5;
        world.Shopping.AddMoney(1000);
        for (var defeat = 0; defeat < 2; defeat++)
            world.Analytics.WaveEnded(BattleResult.Lose, wave, 0);
        world.Shopping.Save();
        pupil.KillAndRestart();
        pupil.Host.SkipLessons(except: "first loss");
        // Goes through pupil.World because the variable world still holds the managers from before
        // the restart.
        pupil.World.Lives.Decrement();
        pupil.Host.Run(1);

        var town = pupil.Host.Stage.Root.All<TownView>().Single();
        // In wave 1 the wall is closed and no lesson may show; in wave 2 it is open and the lesson
        // must come.
        Assert.Equal((wave > 1, wave > 1), (town.Wall.IsUnlocked, pupil.Lessons!.Shown != null));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_lesson_of_the_wall_only_comes_for_one_that_was_never_strengthened(bool isStrengthened)
    {
        var pupil = new Pupil();
        // With the other lessons completed, anything shown after the restart can only be the
        // lesson of the wall.
        pupil.Host.SkipLessons(except: "wall");
        pupil.World.Battles.Level = pupil.World.Battles.CastleWave = 2;
        pupil.World.Shopping.AddMoney(100_000);
        if (isStrengthened)
            pupil.World.UpgradeShop.Buy(UpgradeType.Wall, Currency.Gold);
        pupil.World.Shopping.Save();
        pupil.KillAndRestart();
        pupil.Host.Run(1);

        var lesson = pupil.World.Tutorial.State.Tutorials.Single(static tutorial => tutorial.TutorialData.TutorialName == "wall");
        // If the wall was strengthened, the lesson must be completed, not just hidden, or it would come in the next castle.
        Assert.Equal((isStrengthened, isStrengthened), (pupil.Lessons!.Shown == null, lesson.Completed));
    }

    [Fact]
    public void The_first_moments_of_a_step_take_no_tap_and_the_battle_waits_for_the_one_that_counts()
    {
        var pupil = new Pupil();
        var battle = pupil.Host.Stage.Root.All<BattleScene>().Single().Battle;
        pupil.Host.Run(0.2f);
        var time = battle.World.BattleTime;

        pupil.Host.Tap(300, 200);
        Assert.Equal(0, (int)pupil.World.Tutorial.CurrentStepInMain());

        pupil.Host.Run(3);
        // The times must be exactly equal: the battle stands still while the step is shown,
        // however long the player reads.
        Assert.Equal(time, battle.World.BattleTime);

        pupil.Host.Tap(300, 200);
        pupil.Host.Tap(614, 190);
        // Two taps were made, but the tutorial may move on by one step only.
        Assert.Equal(1, (int)pupil.World.Tutorial.CurrentStepInMain());
    }

    [Fact]
    public void Neither_a_shown_step_nor_the_waiting_ones_leave_anything_to_the_garbage_collector()
    {
        var pupil = new Pupil();
        pupil.Host.Run(2);
        Assert.Equal(0, Heap.LeftBy(pupil.Host.NextFrame));

        // Leaves six lessons waiting for their occasion, so that the measured frame includes the
        // checks of their conditions.
        pupil.Host.SkipLessons(except: ["thirst", "trophy", "red bar", "special tower", "second hand", "magic healing"]);
        pupil.Host.Run(1);
        Assert.Equal(0, Heap.LeftBy(pupil.Host.NextFrame));
    }

    [Fact]
    public void The_finger_between_two_steps_neither_takes_taps_nor_leaves_garbage()
    {
        var pupil = new Pupil();
        pupil.PlayUntil(() => pupil.Seen.Contains("TUTOR_MAIN_13") && pupil.Lessons!.Shown == null);
        // Waits longer than the finger's own patience, so that it is on the screen when the frame
        // is measured and the button tapped.
        pupil.Host.Run(WayOnFinger.Patience + 2);
        var screens = pupil.Host.Stage.Root.All<CityScreenSystem>().Single();

        Assert.Equal(0, Heap.LeftBy(pupil.Host.NextFrame));
        pupil.World.Shopping.AddMoney(1000);
        pupil.Host.Tap(screens.Barracks.Item(UpgradeType.Archer).GoldButton);
        // The level rises only if the tap reached the button and bought the upgrade.
        Assert.Equal(2, pupil.World.Upgrades.State.GetStorageByKey(1).ArcherLevel);
        Assert.Single(pupil.Lessons!.All<Finger>());
    }

    [Fact]
    public void A_script_with_a_repeated_id_or_a_wrong_order_is_refused()
    {
        var error = Assert.Throws<ConfigurationException>(static () => TutorialConfig.Parse("""
            { "tutorials": [
              { "id": "a", "name": "first", "steps": [{ "order": 1, "key": "TUTOR_RED", "anchor": "BattlePanel" }] },
              { "id": "a", "name": "second", "steps": [] } ] }
            """));

        // Orders count from 0, so a first step with order 1 is wrong. Both mistakes must be
        // reported in one exception.
        Assert.Contains("first, step 0 has the order 1", error.Message);
        Assert.Contains("second repeats the id a", error.Message);
    }

    private static TutorialManager Load(int level, string? saved, bool isOn = true)
    {
        // A missing tutorial save becomes an empty list. Each lesson is copied with the wanted
        // IsOn, which leaves the loaded script unchanged.
        var saves = new SavesInMemory(
            new SaveData("battle", JSONNode.Of(("level", level))), new SaveData("tutorial", JSONNode.Parse(saved ?? "[]")));
        var lessons = TutorialConfig.LoadBuiltIn().Tutorials.Select(tutorial => tutorial with { IsOn = isOn });
        return new WorldManagers(TestConfiguration.Load(), saves, lessons: new TutorialConfig([.. lessons])).Tutorial;
    }
}
