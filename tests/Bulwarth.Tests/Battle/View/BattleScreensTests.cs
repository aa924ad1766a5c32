/*
 * Plays battles through a headless host with taps, key presses and simulated seconds, then checks
 * which screen is on top, the battle's state and what its save holds. Begin opens a battle at a
 * given wave, while ToBattle enters one from the town; a few tests build their own game or player
 * instead. A battle is brought to its end by setting Health to zero on the enemies for a win or on
 * the wall for a defeat, which the next Run turns into a result. Taps act on what is displayed at
 * that moment, so the Run between two taps is part of each scenario and its length often matters.
 */
using Tarrowind.Bulwarth.Battle.Model.Components.Tasks;
using Tarrowind.Bulwarth.Battle.UI.Views;
using Tarrowind.Bulwarth.Battle.View.Components;
using Tarrowind.Bulwarth.SceneManagment;
using Tarrowind.Bulwarth.Tests.City;
using Tarrowind.GameCore.Services;
using Tarrowind.GameCore.Ui.Alerts;

namespace Tarrowind.Bulwarth.Tests.Battle.View;

public class BattleScreensTests
{
    /// <summary>
    /// Static, so the tests of this class share one library, whereas xUnit builds a new instance of
    /// the class, and so a new host, for each test case.
    /// </summary>
    private static readonly Library library = new(Library.Folder, DeviceScreen.SmallestStep);

    private readonly HeadlessHost host = new(library);

    /// <summary>
    /// Looked up anew on each access, so after a return to battle it gives the new session. Tests
    /// that leave the battle keep the old one in a local variable first, since Last throws when the
    /// tree holds no battle scene.
    /// </summary>
    private BattleSession Battle => host.Stage.Root.All<BattleScene>().Last().Battle;

    /// <summary>
    /// Takes the last shown screen in tree order and gives null when none is open, which is how the
    /// tests check that play is unobstructed.
    /// </summary>
    private Screen? Shown => host.Stage.Root.All<Screen>().LastOrDefault(screen => screen.IsShown);

    [Fact]
    public void The_battle_stands_still_while_the_pause_screen_is_open_and_goes_on_after_it()
    {
        Begin(wave: 1);
        // Taps the pause button twice: a hasty second tap must not pause the battle for ever.
        host.Tap(645, 354);
        host.Tap(645, 354);
        // Read after both taps and compared exactly after a second's run, so even one frame of
        // battle time under the pause screen fails the test.
        var time = Battle.World.BattleTime;
        host.Run(1);
        Assert.Equal((ScreenType.Pause, time), (Shown!.Type, Battle.World.BattleTime));

        host.PressKey(Key.Escape);
        host.Run(1);
        Assert.Null(Shown);
        // One second has run since the key press; the margin of 0.1 allows for the moment the
        // battle needs to get going again.
        Assert.True(Battle.World.BattleTime > time + 0.9);

        // With no screen open the same key opens the pause screen. Staying must then lead straight
        // back to a running battle, not to the pause screen that the question came from.
        host.PressKey(Key.Escape);
        host.Run(0.5f);
        host.Tap(Texts.BattlePauseLeave);
        host.Run(0.5f);
        Assert.Equal(ScreenType.Exit, Shown!.Type);
        host.Tap(Texts.BattleExitStay);
        host.Run(0.5f);
        Assert.False(Battle.State.BattlePaused.CurrentValue);
    }

    [Fact]
    public void Who_comes_back_from_the_task_bar_finds_the_battle_paused()
    {
        Begin(wave: 1);
        host.Pause(seconds: 5);
        host.Run(1);
        Assert.Equal((ScreenType.Pause, true), (Shown!.Type, Battle.State.BattlePaused.CurrentValue));
    }

    /// <summary>
    /// Begin runs one second. A player who is present during it has a battle time of 1 when he
    /// turns away; one who was away from the start has 0. The five seconds that follow must add
    /// nothing beyond the tolerance of 0.05.
    /// </summary>
    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 0)]
    public void The_battle_waits_for_who_turns_to_another_window(bool whileItLoads, float played)
    {
        host.Stage.Application.IsTurnedAway = whileItLoads;
        Begin(wave: 1);
        host.Stage.Application.IsTurnedAway = true;
        host.Run(5);
        Assert.Equal(ScreenType.Pause, Shown!.Type);
        Assert.Equal(played, Battle.World.BattleTime, 0.05);

        host.Stage.Application.IsTurnedAway = false;
        host.Tap(Texts.BattlePauseResume);
        host.Run(1);
        Assert.Null(Shown);
        Assert.True(Battle.World.BattleTime > played + 0.9);
    }

    /// <summary>
    /// The cases pair the gap between two clicks, in seconds, with the kind of page: the pause
    /// screen or an alert. Both gaps must be covered, whether the page is still closing or not.
    /// </summary>
    [Theory]
    [InlineData(0.05f, false)]
    [InlineData(0.3f, false)]
    [InlineData(0.05f, true)]
    [InlineData(0.3f, true)]
    public void The_second_click_on_a_page_that_has_closed_does_not_reach_the_field(float seconds, bool isAlert)
    {
        Begin(wave: 1);
        var taps = 0;
        // Counts the clicks that get through to the field.
        host.Stage.Root.All<BattleField>().Single().Badges.Add(new TapArea(1000, () => taps++));
        if (isAlert)
            KRGC.Features.Alerts().AddAlert(new NoticeAlert(Sprites.Icons.Info, "Hear, hear", "", Texts.BattlePauseResume));
        else
            host.Tap(645, 354);
        host.Run(0.5f);
        Assert.True(Battle.State.BattlePaused.CurrentValue);
        // The alert was given the same label as the pause screen's button, so one lookup serves
        // both cases.
        var resume = host.Stage.Root.All<Button>().Single(static button => button.Text == Texts.BattlePauseResume);
        // Worked out while the page is still open, because the later clicks must hit the same spot
        // after the button has gone.
        var place = resume.ToScreen(new Vector2(resume.Width, resume.Height) / 2);
        Click(1);
        host.Run(seconds);
        Click(2);
        Assert.Equal(0, taps);

        // A fresh single click after a longer wait does count. This shows that the block is
        // temporary, and that the counting area really lies under this spot, without which the
        // zero above would prove nothing.
        host.Run(0.8f);
        Click(1);
        Assert.Equal(1, taps);

        // The argument is the click's number within a multiple click: 1 for a first click, 2 for
        // the second of a double click. A frame follows so that the game handles it.
        void Click(int clicks)
        {
            host.Stage.Input.Press(0, place, clicks);
            host.Stage.Input.Release(0, place);
            host.NextFrame();
        }
    }

    [Fact]
    public void Taps_on_the_field_buttons_and_answers_are_felt()
    {
        Begin(wave: 1);
        // Records what is felt. It must be in place, and vibration enabled, before the first tap;
        // the three taps on a building, the pause button and an answer then give three entries.
        var vibrator = new Vibrator();
        host.Stage.Platform.Vibrator = vibrator;
        KRGC.Features.Vibration().Enable = true;

        host.Tap(Battle.World.Get<BuildingView>(Battle.World.Only<Barracks>()).controller.TapArea);
        host.Tap(645, 354);
        host.Run(0.5f);
        host.Tap(Texts.BattlePauseResume);

        Assert.Equal(["0 25", "0 25", "0 25"], vibrator.Felt);
    }

    [Fact]
    public void Two_presses_of_the_back_key_in_one_frame_leave_the_battle_running()
    {
        Begin(wave: 1);
        var time = Battle.World.BattleTime;

        // Goes to the stage's input directly, with no Run between the two presses, so the screen
        // must open on the first press at once for the second to close it.
        host.Stage.Input.PressKey(new KeyPress(Key.Escape));
        Assert.Equal(ScreenType.Pause, Shown!.Type);
        host.Stage.Input.PressKey(new KeyPress(Key.Escape));
        host.Run(1);

        Assert.Null(Shown);
        Assert.True(Battle.World.BattleTime > time + 0.9);
    }

    [Fact]
    public void Who_leaves_a_battle_loses_a_life_and_plays_the_same_wave_again()
    {
        host.Show(Scenes.City(wave: 2, seed: 1));
        ToBattle();
        var battle = Battle;
        var lives = Battle.Lives.State.Hearts;
        host.Tap(645, 354);
        host.Run(0.5f);
        host.Tap(Texts.BattlePauseLeave);
        host.Run(0.5f);
        host.Tap(Texts.BattleExitLeave);
        host.Run(2);

        ToBattle();
        Assert.NotSame(battle, Battle);
        // Save.Level counts from zero: wave 2 is level 1, and it would be 2 if leaving had counted
        // as a win.
        Assert.Equal((lives - 1, 1), (Battle.Lives.State.Hearts, Battle.Save.Level));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_battle_ends_with_its_reward_once_and_leads_home(bool isWon)
    {
        Begin(wave: 3);
        var battle = Battle;
        var owned = battle.Shopping.State.Money;
        Filter fallen = isWon ? battle.World.Filter<Enemy>() : battle.World.Filter<Wall>();
        foreach (var entity in fallen)
            battle.World.Get<Health>(entity).currentAmount = 0;
        // After two seconds the battle is decided but its result page isn't up yet, which is the
        // gap the pause button is tried in. Four more seconds bring the page.
        host.Run(2);
        // Taps the pause button, which does nothing once the battle is decided.
        host.Tap(645, 354);
        Assert.Null(Shown);
        host.Run(4);
        Assert.Equal(isWon ? ScreenType.Victory : ScreenType.Defeat, Shown!.Type);

        // The key must not dismiss the result, as the next line still needs its button.
        host.PressKey(Key.Escape);
        host.Tap(Texts.BattleRewardContinue);
        host.Run(1);
        // The bonus pages come only when there is a bonus in gold or crystals; without one, these
        // taps would have nothing to hit.
        if (battle.State.battleReward is { bonusMoney: var gold, crystals: var crystals } && (gold > 0 || crystals > 0))
        {
            host.Tap(Texts.BattleRewardFreeBonus);
            host.Run(1);
            host.Tap(Texts.BattleRewardTake);
            // A second tap doesn't pay twice, but counts the coins faster.
            host.Tap(Texts.BattleRewardTake);
        }

        host.Run(2);
        var reward = battle.State.battleReward;
        Assert.Single(host.Stage.Root.All<CitySceneController>());
        // Wave 3 starts at level 2, so a win moves it to 3 and a defeat leaves it. The sum below
        // holds each part of the reward once, so a second payment would show up as surplus gold.
        Assert.Equal(isWon ? 3 : 2, battle.Save.Level);
        Assert.Equal(owned + reward.money + reward.bonusMoney + reward.moneyFromField, battle.Shopping.State.Money);
        Assert.Empty(library.Problems.Found);
    }

    [Fact]
    public void Closing_the_game_just_after_the_last_enemy_keeps_the_wave_and_its_reward()
    {
        Begin(wave: 3);
        var battle = Battle;
        var owned = battle.Shopping.State.Money;
        foreach (var enemy in (Filter)battle.World.Filter<Enemy>())
            battle.World.Get<Health>(enemy).currentAmount = 0;
        host.Run(1);
        // Shows that a second after the last enemy the win isn't saved yet, so the step to level 3
        // checked below comes from closing the game.
        Assert.Equal(2, battle.Save.Level);

        host.Close();

        var reward = battle.State.battleReward;
        Assert.Equal((3, owned + reward.money + reward.bonusMoney), (battle.Save.Level, battle.Shopping.State.Money));
    }

    /// <summary>
    /// Closing adds the bonus in the first case only. In the second the player has declined it, and
    /// at wave 11 it isn't free, so the gold stays as it was.
    /// </summary>
    [Theory]
    [InlineData(3, false, true)]
    [InlineData(3, true, false)]
    [InlineData(11, false, false)]
    public void Closing_the_game_on_the_result_keeps_a_bonus_that_is_free(int wave, bool isDeclined, bool isKept)
    {
        Begin(wave);
        var battle = Battle;
        battle.World.Get<Health>(battle.World.Only<Wall>()).currentAmount = 0;
        host.Run(4);
        host.Tap(Texts.BattleRewardContinue);
        host.Run(1);
        // Read after the tap on Continue, so the basic reward is already in it and only the bonus
        // can make a difference.
        var gold = battle.Shopping.State.Money;
        var bonus = battle.State.battleReward.bonusMoney;
        // Without a bonus the two cases that expect unchanged gold would pass for the wrong
        // reason.
        Assert.True(bonus > 0);
        if (isDeclined)
            host.Tap(host.Stage.Root.All<RoundButton>().Single(static button => button.Look == ButtonLook.RoundNeutral));

        host.Close();

        Assert.Equal(gold + (isKept ? bonus : 0), battle.Shopping.State.Money);
    }

    /// <summary>
    /// The numbers fit a count that starts at 1 and grows with each defeat: the loss recorded first
    /// makes it 2, a second one 3, while a win sets it back to 1.
    /// </summary>
    [Theory]
    [InlineData(true, 1)]
    [InlineData(false, 3)]
    public void A_kill_on_the_result_page_keeps_the_count_of_attempts(bool isWon, int expected)
    {
        var player = new Customer(wave: 3);
        player.World.Analytics.WaveEnded(Bulwarth.World.Ads.BattleResult.Lose, 3, 0);
        player.Tap(player.One<BattleButton>(), thenSeconds: 2);
        var battle = player.One<BattleScene>().Battle.World;
        Filter fallen = isWon ? battle.Filter<Enemy>() : battle.Filter<Wall>();
        foreach (var entity in fallen)
            battle.Get<Health>(entity).currentAmount = 0;
        player.Host.Run(5);
        // Makes sure the kill comes on the result page, before any tap on it, so the outcome must
        // have been recorded by then.
        Assert.True(player.Host.Shows(Texts.BattleRewardContinue));

        player.KillAndRestart();

        Assert.Equal(expected, player.World.Analytics.AttemptsToWin);
    }

    /// <summary>
    /// The second tap comes 0.1 or 0.6 seconds after the first and must be ignored. Had it counted,
    /// the page would offer Take instead of the free bonus.
    /// </summary>
    [Theory]
    [InlineData(0.1f)]
    [InlineData(0.6f)]
    public void A_double_click_turns_one_page_of_the_result(float seconds)
    {
        Begin(wave: 3);
        Battle.World.Get<Health>(Battle.World.Only<Wall>()).currentAmount = 0;
        host.Run(4);

        host.Tap(Texts.BattleRewardContinue);
        host.Run(seconds);
        host.Tap(Texts.BattleRewardFreeBonus);
        host.Run(1);

        Assert.True(host.Shows(Texts.BattleRewardFreeBonus));
    }

    [Theory]
    [InlineData(3, true)]
    [InlineData(-1, false)]
    public void Leaving_and_losing_speak_of_a_life_only_when_they_cost_one(int hearts, bool expected)
    {
        Begin(wave: 3);
        Battle.Lives.State.Hearts = hearts;
        host.Tap(645, 354);
        host.Run(0.5f);
        host.Tap(Texts.BattlePauseLeave);
        host.Run(0.5f);
        var question = Shown!;
        // Compares both texts at once, so that exactly one of them is shown: with 3 hearts the one
        // about the life, with -1 the other.
        Assert.Equal((expected, !expected), (question.Shows(Texts.BattleExitDesc), question.Shows(Texts.BattleExitDescFree)));

        host.Tap(Texts.BattleExitStay);
        Battle.World.Get<Health>(Battle.World.Only<Wall>()).currentAmount = 0;
        host.Run(4);
        var result = Shown!;
        Assert.Equal((expected, !expected), (result.Shows(Texts.BattleDefeatLife), result.Shows(Texts.BattleDefeatNoLife)));
    }

    [Fact]
    public void A_defeat_tells_its_reason_and_counts_its_gold_at_once_and_the_bonus_as_its_coins_arrive()
    {
        Begin(wave: 3);
        var battle = Battle;
        battle.World.Get<Health>(battle.World.Only<Wall>()).currentAmount = 0;
        host.Run(4);
        var page = Shown!;
        // The defeat's gold is already in the balance when the page opens. The same figure must
        // stay on show until the bonus is taken.
        var gold = Math.Floor(battle.Shopping.State.Money).ToString("0");
        Assert.True(page.Shows(Texts.BattleDefeatWall));

        // Each page has its button in the same place, so the player can tap them all without moving the pointer.
        var first = page.All<Button>().Single();
        // ToScreen gives screen coordinates, while host.Tap takes them before scaling, hence the
        // division by the step.
        var pointer = first.ToScreen(first.Size / 2) / host.Stage.Screen.Step;
        foreach (var button in new[] { Texts.BattleRewardContinue, Texts.BattleRewardFreeBonus })
        {
            Assert.True(page.Shows(button));
            host.Tap(pointer.X, pointer.Y);
            host.Run(1);
            Assert.True(page.Shows(gold));
        }

        Assert.True(page.Shows(Texts.BattleRewardTake));
        host.Tap(pointer.X, pointer.Y);
        // Together with the 1.03 seconds below this makes the two seconds allowed. By now the
        // figure must have reached the balance with the bonus in it.
        host.Run(0.97f);
        Assert.True(page.Shows(Math.Floor(battle.Shopping.State.Money).ToString("0")));
        // The player is back in town within two seconds of the last tap.
        host.Run(1.03f);
        Assert.Single(host.Stage.Root.All<CityView>());
        Assert.Empty(host.Stage.Root.All<Curtain>());
        Assert.Equal(1, host.Stage.Clock.Scale);
    }

    [Fact]
    public void A_wave_explains_its_tasks_before_it_begins()
    {
        Begin(wave: 12);
        Assert.Equal(ScreenType.Task, Shown!.Type);
        host.Tap(Texts.BattleTasksClose);
        host.Run(1);
        Assert.Null(Shown);

        host.Tap(host.Stage.Root.All<TaskView>().Single());
        Assert.Equal(ScreenType.Task, Shown!.Type);
    }

    /// <summary>
    /// Wave 37 shows coins taken against a goal of 3, and may go past it, as in 6/3. Wave 44 shows
    /// what is left, which fits a goal of 2: a count of 1 leaves 1, and a count of 3 shows 0 rather
    /// than -1.
    /// </summary>
    [Theory]
    [InlineData(37, 2, "2/3", false)]
    [InlineData(37, 6, "6/3", true)]
    [InlineData(44, 1, "1", false)]
    [InlineData(44, 3, "0", true)]
    public void A_task_tells_how_many_are_taken_or_have_still_to_be_served(int wave, int count, string expected, bool isDone)
    {
        Begin(wave);
        host.Tap(Texts.BattleTasksClose);
        host.Run(0.5f);
        if (wave == 37)
            Battle.World.Get<TakeCoinsTask>(Battle.World.Only<TakeCoinsTask>()).currentCount = count;
        else
            Battle.World.Get<NoDelayTask>(Battle.World.Only<NoDelayTask>()).currentCount = count;
        // Gives the row time to pick up the count that was set behind its back.
        host.Run(0.1f);

        var row = host.Stage.Root.All<TaskView>().Single();
        Assert.Equal(expected, row.All<TextLine>().Single().Text);
        Assert.Equal(isDone, row.All<Picture>().Any(static picture => picture.Sprite == Sprites.Battle.Hud.Tick));
    }

    [Fact]
    public void Gold_that_is_taken_after_the_last_enemy_ticks_off_no_task()
    {
        Begin(wave: 37);
        host.Tap(Texts.BattleTasksClose);
        host.Run(0.5f);
        foreach (var enemy in (Filter)Battle.World.Filter<Enemy>())
            Battle.World.Get<Health>(enemy).currentAmount = 0;
        // The battle must be decided before the count changes. The 3 set next would meet the goal
        // of this wave, so only the order keeps the tick away.
        host.Run(0.1f);

        Battle.World.Get<TakeCoinsTask>(Battle.World.Only<TakeCoinsTask>()).currentCount = 3;
        host.Run(0.1f);

        var row = host.Stage.Root.All<TaskView>().Single();
        Assert.DoesNotContain(row.All<Picture>(), static picture => picture.Sprite == Sprites.Battle.Hud.Tick);
    }

    [Theory]
    [InlineData(30, 28)]
    [InlineData(80, 28)]
    [InlineData(232, 28)]
    [InlineData(316, 150)]
    [InlineData(474, 282)]
    public void From_the_first_wave_on_what_is_still_locked_says_when_it_opens(float x, float y)
    {
        Begin(wave: 1);
        var hand = host.Stage.Root.All<InventoryButtonView>().Single();
        // Remembered to check that a tap on something locked doesn't shift the hand's button.
        var place = hand.ToScreen(Vector2.Zero);
        // Opens a first notice, which the next one must replace.
        host.Tap(617, 68);
        // Follows the first tap without a Run, so the earlier notice is still open; finding a
        // single tooltip afterwards means it was replaced, not joined by another.
        host.Tap(x, y);
        host.Run(0.5f);

        Assert.Single(host.Stage.Root.All<Tooltip>());
        Assert.Equal((null, place), (Shown, hand.ToScreen(Vector2.Zero)));
    }

    [Fact]
    public void A_notice_goes_before_a_lesson_points_at_something()
    {
        // Builds the game here instead of calling Begin, to pass in the built-in lessons.
        host.Show(new Game(new BattleScene(new BattleSession(
            new WorldManagers(TestConfiguration.Load(), lessons: TutorialConfig.LoadBuiltIn())))));
        host.Run(1);
        var lessons = host.Stage.Root.All<TutorialController>().Single();
        // Closes the welcome with a tap, then taps the barracks.
        host.Tap(333, 187);
        host.Run(1);
        host.Tap(618, 180);
        Assert.Null(lessons.Shown);

        // Reopens a notice every 0.1 seconds until a lesson appears, so one is open when it does.
        // The limit of 100 rounds, about ten seconds, keeps a lesson that doesn't come from
        // hanging the test; the check after the loop then fails.
        for (var looks = 0; lessons.Shown == null && looks < 100; looks++)
        {
            host.Tap(617, 68);
            Assert.Single(host.Stage.Root.All<Tooltip>());
            host.Run(0.1f);
        }

        Assert.NotNull(lessons.Shown);
        Assert.Empty(host.Stage.Root.All<Tooltip>());
    }

    [Fact]
    public void What_the_commandant_holds_is_in_his_hand_until_the_player_taps_it()
    {
        Begin(wave: 1);
        var hand = host.Stage.Root.All<InventoryButtonView>().Single();
        Filter commandants = Battle.World.Filter<Inventory>();
        Battle.World.AddItem<ArrowsItem>(Battle.World.Get<Inventory>(commandants.First));
        host.Run(0.1f);
        Assert.Equal(InventoryItemType.Arrows, hand.Item);

        // Presses without releasing: the hand must be empty from the press on.
        host.Press(181, 27);
        host.NextFrame();
        Assert.Equal(InventoryItemType.None, hand.Item);
    }

    [Fact]
    public void A_booster_is_used_up_when_the_player_means_it()
    {
        Begin(wave: 18);
        Battle.Save.BoosterHurricaneAmount = 2;
        // Lets the button take up the new amount before it is tapped. From 2, cancelling must
        // leave 2 and the double click must leave 1, not 0.
        host.Run(0.1f);
        var button = host.Stage.Root.All<BoosterButtonView>().Single(button => button.BoosterType == BoosterType.Hurricane);

        host.Tap(button);
        host.Run(0.5f);
        host.Tap(Texts.BattleBoosterCancel);
        host.Run(0.5f);
        Assert.Equal(2, Battle.Save.BoosterHurricaneAmount);

        host.Tap(button);
        host.Run(0.5f);
        // Double-clicks the button. The second click comes while the screen fades out, and must not use another booster.
        host.Tap(Texts.BattleBoosterUse);
        host.Run(0.05f);
        host.Tap(Texts.BattleBoosterUse);
        host.Run(0.5f);
        Assert.Equal((1, false), (Battle.Save.BoosterHurricaneAmount, Battle.State.BattlePaused.CurrentValue));
    }

    /// <summary>
    /// Waves count from 1 here. The fixed seed keeps runs alike, and the second that passes is the
    /// battle time some tests reckon with.
    /// </summary>
    private void Begin(int wave)
    {
        host.Show(Scenes.Battle(wave, seed: 1));
        host.Run(1);
    }

    /// <summary>
    /// Needs the town on show or on its way: the first second lets it arrive, the last one lets the
    /// battle scene open so that Battle finds it.
    /// </summary>
    private void ToBattle()
    {
        host.Run(1);
        host.GoToBattle();
        host.Run(1);
    }
}
