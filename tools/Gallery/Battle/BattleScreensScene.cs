/*
 * Leads one battle session through its dialogs by opening screens directly, clicking their texts
 * and writing the battle's state. The steps depend on their order: each click needs the screen
 * that an earlier step opened, and the victory reuses the reward stored for the defeat. The scene
 * keeps the session so that steps can change lives, save and state behind the screens' backs.
 */
using Tarrowind.Bulwarth.Battle.Model.Components.Tasks;
using Tarrowind.Bulwarth.Battle.UI.Controllers.Screens;
using Tarrowind.Bulwarth.City.UI.Controllers.Screens;

namespace Tarrowind.Gallery.Battle;

/// <summary>The screens of a battle: tasks, pause, exit, boosters, the store and the result.</summary>
public sealed class BattleScreensScene : GalleryScene
{
    private readonly BattleSession battle;

    public BattleScreensScene()
    {
        battle = new BattleSession(new WorldManagers(ConfigurationFiles.LoadBuiltIn())
        {
            Battles = { Level = 11, CastleWave = 11, BoosterHurricaneAmount = 2 },
        }, BoosterType.SuperSpeed, BoosterType.SuperDamage);
        battle.Lives.State.Hearts = 3;
        ShowGame(new BattleScene(battle));

        Step("the task of the wave", () => Screens.ShowTaskScreen());
        Step("into the battle", () => Click(Texts.BattleTasksClose));
        // Adds three more tasks to the battle's own for this one screen; the session's task list
        // stays as it is.
        Step("a wave with several rules", () => Screens.Add(new TaskScreen(
        [
            .. battle.Tasks,
            new WaveTask<OneHandTask>(TaskType.OneHand),
            new WaveTask<AvoidYellowTask>(TaskType.AvoidYellow),
            new WaveTask<AvoidRedTask>(TaskType.AvoidRed),
        ])).Show());
        Check("each has its card", () => All<Label>().Any(static label => label.Text == Texts.TaskAvoidYellow));
        Step("understood", () => Click(Texts.BattleTasksClose));
        Step("the pause", () => Screens.ShowPauseScreen());
        Step("leave", () => Click(Texts.BattlePauseLeave));
        Step("stay after all", () => Click(Texts.BattleExitStay));
        Step("leave while lives are unlimited", () =>
        {
            // Must come before the exit screen is shown, so that the screen finds the lives
            // already unlimited.
            battle.Lives.EnableImmortality(60);
            Screens.ShowExitScreen();
        });
        Step("stay again", () => Click(Texts.BattleExitStay));
        Step("a hurricane", () => Screens.ShowConfirmBooster(BoosterType.Hurricane));
        Step("not now", () => Click(Texts.BattleBoosterCancel));
        Step("the store", () => Screens.ShowStoreScreen());
        Step("buy nothing", () => Click(All<StoreAlertController>().Single().CloseButton!));
        Step("a defeat", () =>
        {
            // The reward and all details of the defeat are filled in before battleDefeated is set,
            // so that whatever reacts to that flag finds them complete.
            battle.State.battleReward = new BattleReward
            {
                money = 240, tokens = 1, moneyFromField = 36, boosterType = BoosterType.SuperSpeed, boosterAmount = 1,
                bonusMoney = 1480, crystals = 3,
            };
            // One failed task has a count and the other has zero, so the result is shown with both
            // kinds.
            battle.State.failedTasks[TaskType.TakeCoins] = 3;
            battle.State.failedTasks[TaskType.AvoidRed] = 0;
            battle.State.isWallBroken = true;
            battle.State.hasCostLife = true;
            battle.State.battleDefeated.Value = true;
        });
        for (var i = 1; i <= 5; i++)
            Step($"the news sinks in, {i}", () => { });
        Step("see what there is besides", () => Click(Texts.BattleRewardContinue));
        Step("leave it", () => Click(Screens.All<RoundButton>().Single()));
        Step("look at what is left", () => { });
        Step("a victory", () =>
        {
            // Clears away what the defeat left, so that the clicks below meet only the screens of
            // the victory.
            Screens.DestroyChildren();
            // Goes back to an early wave, whose bonus needs no ad.
            battle.Save.Level = 5;
            // The defeat is withdrawn before the victory is announced, so the two flags are never
            // true together.
            battle.State.battleDefeated.Value = false;
            battle.State.battleWon.Value = true;
        });
        Step("look at it", () => { });
        Step("continue", () => Click(Texts.BattleRewardContinue));
        Step("take the bonus", () => Click(Texts.BattleRewardFreeBonus));
        Step("look at the whole reward", () => { });
        // The sum is 1756 and must match exactly, so the purse has to be empty before. It includes
        // the bonus of 1480, which is why this check follows the step that takes it.
        Check("it is paid", () => (double)battle.Shopping.State.Money == 240 + 36 + 1480 && battle.Shopping.State.Crystals == 3);
        Step("take it", () => Click(Texts.BattleRewardTake));
        Step("coins fly", static () => { });
        Step("they set off", static () => { });
        Step("the first arrive", static () => { });
        Step("they are counted", static () => { });
    }

    /// <summary>
    /// Looked up anew at each use; Single throws unless the scene holds exactly one screen system.
    /// </summary>
    private BattleScreenSystem Screens => All<BattleScreenSystem>().Single();
}
