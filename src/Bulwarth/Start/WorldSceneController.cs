namespace Tarrowind.Bulwarth.World;

/// <summary>Lies under the city and the battles as long as the game runs.</summary>
public sealed class WorldSceneController(SceneLoader scenes, WorldManagers managers, bool beginsInBattle)
    : SceneController, IUpdate
{
    public WorldManagers Managers => managers;

    public override void ActivateScene() =>
        scenes.LoadScene(beginsInBattle ? new BattleSceneLoadParameters() : new CitySceneLoadParameters(IsAfterVictory: false));

    public void Update() => managers.Lives.Tick();
}
