namespace Tarrowind.Bulwarth.World;

/// <summary>Lies under the city and the battles as long as the game runs.</summary>
public sealed class WorldSceneController(SceneLoader scenes, WorldManagers managers) : SceneController, IUpdate
{
    public WorldManagers Managers => managers;

    /// <summary>Whoever plays for the first time finds himself in a battle, everybody else in his city.</summary>
    public override void ActivateScene()
    {
        managers.Initialize();
        scenes.LoadScene(managers.Saves.IsFirstLaunch
            ? new BattleSceneLoadParameters()
            : new CitySceneLoadParameters(IsAfterVictory: false));
    }

    public void Update() => managers.Lives.Tick();
}
