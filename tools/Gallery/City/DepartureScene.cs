/*
 * Plays the way from the town into battle, with the scene itself standing in as the launcher the
 * screens call. GetReady writes a wave into the save and opens the booster screen; choosing battle
 * there leads to RemindOrStart, which shows the reminder, and agreeing leads to StartBattle. That
 * only stores the parameters, so a check can look at them. The last steps change hearts, crystals
 * and watched advertisements before showing the screen for no lives.
 */
using Tarrowind.Bulwarth.City;
using Tarrowind.Bulwarth.City.Model;
using Tarrowind.Bulwarth.City.UI.Controllers.Screens;
using Tarrowind.Bulwarth.SceneManagment;
using Tarrowind.GameCore.Services;

namespace Tarrowind.Gallery.City;

/// <summary>The screens on the way into battle: boosters and tasks, the reminder of upgrades, and no lives.</summary>
public sealed class DepartureScene : GalleryScene, IBattleLauncher
{
    private const int WavesOfCastle = 20;

    private readonly WorldManagers world;
    private readonly BattleSaveState save;
    private readonly CityScreenSystem screens;
    private BattleSceneLoadParameters? battle;

    public DepartureScene()
    {
        world = new WorldManagers(ConfigurationFiles.LoadBuiltIn())
        {
            Battles = { BoosterSuperSpeedAmount = 1, BoosterSuperProductionAmount = 2 },
        };
        save = world.Battles;
        screens = new CityScreenSystem(world, this);
        ShowGame(new Canvas { Children = [screens] });

        Step("the first booster", () => GetReady(wave: 12));
        Step("no tasks", () => GetReady(wave: 15));
        Step("a giant ahead", () => GetReady(wave: 20));
        Step("in the second castle", () => GetReady(wave: 26));
        Step("a late wave", () => GetReady(wave: 58));
        Step("ask about its task", () => Click(screens.SelectBooster.Tasks.TaskViews.First()));
        Step("a rule to keep", () => GetReady(wave: 17));
        Step("ask about the task", () => Click(screens.SelectBooster.Tasks.TaskViews.First()));
        Step("take a booster along", () => Click(screens.SelectBooster.Boosters[0]));
        Step("the reminder", () => Click(Texts.SelectBoostersBattle));
        Step("go on all the same", () => Click(Texts.PromptYes));
        // Ties the first entry of Boosters, clicked above, to SuperSpeed: the list must hold this
        // one booster and nothing else.
        Check("the booster comes along", () => battle?.PermanentBoosters is [BoosterType.SuperSpeed]);
        Step("advertisements are loaded", () => world.Ads.Connect(KRGC.Features.Ads()));
        Step("no lives, and too few crystals", () =>
        {
            world.Lives.State.Hearts = 0;
            world.Lives.State.NextHeartAvailTime = 437;
            screens.ShowNoLivesScreen();
        });
        Step("enough crystals, and all advertisements seen", () =>
        {
            world.Shopping.AddCrystals(10);
            // Puts the count at its configured limit, so no more advertisements are left to watch
            // while the crystals now suffice.
            world.Lives.State.AdsWatchCount = world.Config.data.hearts.adsWatchCount;
            screens.ShowNoLivesScreen();
        });
    }

    public void RemindOrStart(BattleSceneLoadParameters parameters)
    {
        // The booster screen is hidden before the reminder opens. The TownView is made only to
        // hand over its buildings.
        screens.SelectBooster.Hide();
        screens.ShowAlertBeforeIntoBattleScreen(parameters, new TownView(world, screens).Buildings);
    }

    public void StartBattle(BattleSceneLoadParameters parameters)
    {
        battle = parameters;
        screens.Current?.Hide();
    }

    private void GetReady(int wave)
    {
        // Wave 26 gives 25 = 1 * 20 + 5, so castle 2, Level 25 and CastleWave 5. All three are
        // saved before the screen is shown, since it depends on them.
        var (castle, castleWave) = Math.DivRem(wave - 1, WavesOfCastle);
        save.Castle = castle + 1;
        save.Level = wave - 1;
        save.CastleWave = castleWave;
        screens.ShowSelectBoostersScreen();
    }
}
