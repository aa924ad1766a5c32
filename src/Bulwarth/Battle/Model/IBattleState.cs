namespace Tarrowind.Bulwarth.Battle.Model;

/// <summary>The read-only side of a battle's state.</summary>
public interface IBattleState
{
    /// <summary>What is left: of the wall after a victory, of the enemies after a defeat.</summary>
    float Hp { get; }

    /// <summary>How many the player has picked up.</summary>
    int TrophyCount { get; }

    /// <summary>The player has left it: they gave up, or took the reward.</summary>
    ReadOnlyReactiveProperty<bool> BattleEnded { get; }

    ReadOnlyReactiveProperty<bool> BattleWon { get; }

    ReadOnlyReactiveProperty<bool> BattleDefeated { get; }
}
