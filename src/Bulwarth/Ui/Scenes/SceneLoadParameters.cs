namespace Tarrowind.Bulwarth.SceneManagment;

/// <summary>What a scene is told when it opens.</summary>
public abstract record SceneLoadParameters(SceneType SceneType);

/// <param name="Enter">Called when the player presses Play, which may be before the game is ready.</param>
public sealed record LoadingSceneLoadParameters(Action Enter) : SceneLoadParameters(SceneType.Loading);

/// <param name="Managers">Loaded already.</param>
/// <param name="BeginsInBattle">Else the player finds themselves in the city.</param>
public sealed record WorldSceneLoadParameters(WorldManagers Managers, bool BeginsInBattle) : SceneLoadParameters(SceneType.World);

/// <param name="IsAfterVictory">The player comes home from a won battle.</param>
public sealed record CitySceneLoadParameters(bool IsAfterVictory) : SceneLoadParameters(SceneType.City);

public sealed record BattleSceneLoadParameters() : SceneLoadParameters(SceneType.Battle)
{
    /// <summary>Chosen by the player for this battle.</summary>
    public List<BoosterType> PermanentBoosters { get; } = [];
}
