namespace Tarrowind.Bulwarth.City.Model;

/// <summary>Leads the player out of the city into battle.</summary>
public interface IBattleLauncher
{
    void StartBattle(BattleSceneLoadParameters parameters);

    /// <summary>The same, unless the player is first reminded of upgrades that they can pay.</summary>
    void RemindOrStart(BattleSceneLoadParameters parameters);
}
