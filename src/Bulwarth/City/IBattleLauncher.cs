namespace Tarrowind.Bulwarth.City.Model;

/// <summary>Leads the player out of the city into battle.</summary>
public interface IBattleLauncher
{
    void StartBattle(BattleSceneLoadParameters parameters);

    /// <summary>Starts the battle, or first reminds the player of upgrades that they can afford.</summary>
    void RemindOrStart(BattleSceneLoadParameters parameters);
}
