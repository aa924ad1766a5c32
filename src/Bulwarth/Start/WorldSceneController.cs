namespace Tarrowind.Bulwarth.World;

/// <summary>Lies under the city and the battles as long as the game runs.</summary>
public sealed class WorldSceneController(SceneLoader scenes, WorldManagers managers, bool beginsInBattle)
    : SceneController, IUpdate
{
    public WorldManagers Managers => managers;

    public override void ActivateScene()
    {
        managers.Analytics.Connect(KRGC.Features);
        managers.Ads.Connect(KRGC.Features.Ads());
        Own(Stage.Application.Listen(priority: 0, quitting: ReportSession));
        scenes.LoadScene(beginsInBattle ? new BattleSceneLoadParameters() : new CitySceneLoadParameters(IsAfterVictory: false));
    }

    public void Update() => managers.Lives.Tick();

    private void ReportSession() => managers.Analytics.SessionEnded(managers.Lives.State.LosedLivesCount);
}
