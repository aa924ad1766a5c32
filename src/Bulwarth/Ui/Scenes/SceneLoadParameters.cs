namespace Tarrowind.Bulwarth.SceneManagment;

/// <summary>What a scene needs to know when it opens.</summary>
public abstract record SceneLoadParameters(SceneType SceneType);

/// <param name="Enter">Called when the player presses Play, which may be before the game is ready.</param>
public sealed record LoadingSceneLoadParameters(Action Enter) : SceneLoadParameters(SceneType.Loading);

/// <param name="Managers">The player's world, already loaded.</param>
/// <param name="BeginsInBattle">Whether the player begins in a battle, not in the city.</param>
public sealed record WorldSceneLoadParameters(WorldManagers Managers, bool BeginsInBattle) : SceneLoadParameters(SceneType.World);

/// <param name="IsAfterVictory">The player comes home from a won battle.</param>
public sealed record CitySceneLoadParameters(bool IsAfterVictory) : SceneLoadParameters(SceneType.City);

public sealed record BattleSceneLoadParameters() : SceneLoadParameters(SceneType.Battle)
{
    /// <summary>Chosen by the player for this battle.</summary>
    public List<BoosterType> PermanentBoosters { get; } = [];
}
