namespace Tarrowind.Bulwarth.Battle.Model;

/// <summary>The read-only side of a battle's state.</summary>
public interface IBattleState
{
    /// <summary>The health left: the wall's after a victory, the enemies' after a defeat.</summary>
    float Hp { get; }

    /// <summary>Trophies that the player has picked up.</summary>
    int TrophyCount { get; }

    /// <summary>The game is leaving the battle for the city, whether the battle was decided or not.</summary>
    ReadOnlyReactiveProperty<bool> BattleEnded { get; }

    ReadOnlyReactiveProperty<bool> BattleWon { get; }

    ReadOnlyReactiveProperty<bool> BattleDefeated { get; }
}
