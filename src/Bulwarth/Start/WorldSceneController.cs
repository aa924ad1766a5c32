using Tarrowind.GameCore.Backend.Purchases;
using Tarrowind.GameCore.Features.Vorn;

namespace Tarrowind.Bulwarth.World;

/// <summary>Holds the player's world. This scene stays open under the city and the battles as long as the game runs.</summary>
public sealed class WorldSceneController(SceneLoader scenes, WorldManagers managers, bool beginsInBattle)
    : SceneController, IUpdate
{
    public WorldManagers Managers => managers;

    protected override void ProcessSceneActivation()
    {
        managers.Analytics.Connect(KRGC.Features);
        managers.Ads.Connect(KRGC.Features.Ads());
        // With --scene, the game gets here before the framework is ready.
        if (KRGC.Features.Vorn() is { InitState: not InitializeState.Initialized } vorn)
            vorn.FeatureInitialized += OpenShop;
        else
            OpenShop();
        KRGC.Features.Settings().DevModePanel = () => new DebugScreen(managers);
        Own(Stage.Application.Listen(priority: 0, quitting: ReportSession));
        scenes.LoadScene(beginsInBattle ? new BattleSceneLoadParameters() : new CitySceneLoadParameters(IsAfterVictory: false));
    }

    public void Update()
    {
        managers.Lives.Tick();
        managers.Offers.Update();
    }

    private void OpenShop() => managers.Shopping.PostInit(ShopServices.From(KRGC.Features, Stage.Platform));

    private void ReportSession() => managers.Analytics.SessionEnded(managers.Lives.State.LosedLivesCount);
}
