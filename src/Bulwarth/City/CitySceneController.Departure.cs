/*
 * Takes the player from the city into battle in up to three stages: TryLaunchBattle checks lives
 * and may open the booster screen, RemindOrStart may put the upgrade alert in between, and
 * StartBattle loads the scene. The screens call back into the later stages, so each stage can be
 * entered on its own. All of them, and Reenter, share isDeparting and do nothing once it is set.
 */
namespace Tarrowind.Bulwarth.City;

// The way into battle: lives, then boosters, then the reminder of upgrades.
public sealed partial class CitySceneController
{
    private readonly VibrationFeature vibration = KRGC.Features.Vibration();
    private bool isDeparting;

    public void TryLaunchBattle()
    {
        if (isDeparting)
            return;
        var hasTasks = world.Config.collections.waves.At(world.Battles.NextWave(world.Config)).tasks.HasSomething;
        if (!world.Lives.CanFight)
            view.Screens.ShowNoLivesScreen();
        else if (world.Battles.Wave >= world.Boosters.UnlockWave(BoosterType.SuperSpeed) || hasTasks || HasBoosters())
            view.Screens.ShowSelectBoostersScreen();
        else
            RemindOrStart(new BattleSceneLoadParameters());
    }

    public void RemindOrStart(BattleSceneLoadParameters parameters)
    {
        if (isDeparting)
            return;
        // If three buildings have 2, 0 and 1 upgrades, the reminder is asked about 3, and the
        // alert below lists two buildings.
        if (!world.UpgradeReminder.BoolShowAlertUpgrades(view.Town.Buildings.Sum(static building => building.UpgradesCount)))
        {
            StartBattle(parameters);
            return;
        }

        // Closes the booster screen if the player came through it; straight from TryLaunchBattle
        // there may be none. The parameters travel on with the alert, so the chosen boosters
        // aren't lost.
        view.Screens.Current?.Hide();
        view.Screens.ShowAlertBeforeIntoBattleScreen(
            parameters, [.. view.Town.Buildings.Where(static building => building.UpgradesCount > 0)]);
    }

    public void StartBattle(BattleSceneLoadParameters parameters)
    {
        if (isDeparting)
            return;
        if (!world.Lives.CanFight)
        {
            // Unlimited lives have run out while the player was getting ready.
            view.Screens.Current?.Hide();
            view.Screens.ShowNoLivesScreen();
            return;
        }

        // Set before loading, which goes on after this method returns, so a second tap can't start
        // another load.
        isDeparting = true;
        world.Analytics.WaveStarted(world.Battles.NextWave(world.Config), parameters.PermanentBoosters);
        vibration.HighVibrate();
        Stage.Sound.Play(Sounds.WaveHorn);
        scenes.Sequence.UnloadScene(SceneType.City).LoadScene(parameters).Start().Forget();
    }

    /// <summary>
    /// Counts only the permanent kinds; instant boosters don't open the booster screen.
    /// </summary>
    public bool HasBoosters() => BoosterShop.Permanent.Sum(world.Boosters.Stock) > 0;

    protected override void OnEnabled() => world.Battles.WaveReplaced += Reenter;

    protected override void OnDisabled() => world.Battles.WaveReplaced -= Reenter;

    /// <summary>Reloads the city for another wave: its locks and offers are set up when it loads.</summary>
    private void Reenter()
    {
        if (isDeparting)
            return;
        isDeparting = true;
        scenes.Sequence.UnloadScene(SceneType.City)
            .LoadScene(new CitySceneLoadParameters(IsAfterVictory: false)).Start().Forget();
    }
}
