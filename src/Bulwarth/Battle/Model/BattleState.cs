namespace Tarrowind.Bulwarth.Battle.Model;

/// <summary>What the rest of the game knows about a battle. The rules and the battle's own screens change it.</summary>
public sealed class BattleState : IBattleState
{
    public readonly ReactiveProperty<bool> battleStarted = new(), battleEnded = new(), battleWon = new(), battleDefeated = new();

    /// <summary>The tasks that a lost battle left broken or unfinished, each with its <see cref="WaveTask.Amount"/>.</summary>
    public readonly Dictionary<TaskType, int> failedTasks = [];

    /// <summary>The boosters chosen before the battle. Empty once they are used up.</summary>
    public List<BoosterType> permanentBoosters = [];

    /// <summary>The boosters active for the whole battle. They're spent even if the battle is lost or given up.</summary>
    public readonly List<BoosterType> usedBoosters = [];

    /// <summary>The magic wand or hurricane about to take effect. <see cref="BoosterType.SuperSpeed"/> means none.</summary>
    public BoosterType instantBooster;

    /// <summary>Set by a defeat. After a failed task the wall may still stand, and some defeats cost no life.</summary>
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
    /// Pauses the battle for a holder, such as a screen, or ends that holder's pause. The battle resumes when no holder is left.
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
