namespace Tarrowind.Bulwarth.City.Model;

/// <summary>Leads the player out of the city into battle.</summary>
public interface IBattleLauncher
{
    void StartBattle(BattleSceneLoadParameters parameters);
}
