namespace Tarrowind.Bulwarth.Battle.Model;

/// <summary>What the rest of the game knows of a battle. Rules and the battle's own screens write it.</summary>
public sealed class BattleState : IBattleState
{
    public readonly ReactiveProperty<bool> battleStarted = new(), battleEnded = new(), battleWon = new(), battleDefeated = new();

    /// <summary>The tasks that lost the battle, each with the number that it asked for.</summary>
    public readonly Dictionary<TaskType, int> failedTasks = [];

    /// <summary>Chosen before the battle, until they are used up.</summary>
    public List<BoosterType> permanentBoosters = [];

    /// <summary>Work for the whole battle, and are gone after it however it ends.</summary>
    public readonly List<BoosterType> usedBoosters = [];

    /// <summary>
    /// The magic wand or the hurricane, when the player has just used it. Its stock is lower already.
    /// <see cref="BoosterType.SuperSpeed"/> stands for none.
    /// </summary>
    public BoosterType instantBooster;

    /// <summary>Of a defeat. A failed task loses the wave behind a whole wall, and not every defeat costs a life.</summary>
    public bool isWallBroken, hasCostLife;

    public float hp;
    public int trophyCount;
    public BattleReward battleReward;

    private readonly ReactiveProperty<bool> battlePaused = new();
    private readonly HashSet<object> pauseHolders = [];

    public float Hp => hp;

    public int TrophyCount => trophyCount;

    public ReadOnlyReactiveProperty<bool> BattleEnded => battleEnded;

    public ReadOnlyReactiveProperty<bool> BattleWon => battleWon;

    public ReadOnlyReactiveProperty<bool> BattleDefeated => battleDefeated;

    public ReadOnlyReactiveProperty<bool> BattlePaused => battlePaused;

    /// <summary>
    /// Begins or ends the pause of one holder: a screen, a lesson. The battle goes on when the last holder lets go.
    /// </summary>
    public void HoldPause(object holder, bool holds = true)
    {
        if (holds)
            pauseHolders.Add(holder);
        else
            pauseHolders.Remove(holder);
        battlePaused.Value = pauseHolders.Count > 0;
    }
}
