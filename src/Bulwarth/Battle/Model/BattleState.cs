namespace Tarrowind.Bulwarth.Battle.Model;

/// <summary>What the rest of the game knows about a battle. The rules and the battle's own screens change it.</summary>
public sealed class BattleState : IBattleState
{
    public readonly ReactiveProperty<bool> battleStarted = new(), battleEnded = new(), battleWon = new(), battleDefeated = new();

    /// <summary>The tasks that a lost battle left broken or unfinished, each with its <see cref="WaveTask.Amount"/>.</summary>
    public readonly Dictionary<TaskType, int> failedTasks = [];

    /// <summary>Chosen before the battle. Empty once they are used up.</summary>
    public List<BoosterType> permanentBoosters = [];

    /// <summary>Active for the whole battle, and spent even if it's lost or given up.</summary>
    public readonly List<BoosterType> usedBoosters = [];

    /// <summary>The magic wand or hurricane about to take effect. <see cref="BoosterType.SuperSpeed"/> means none.</summary>
    public BoosterType instantBooster;

    /// <summary>Set by a defeat. A failed task loses the wave even if the wall stands; not every defeat costs a life.</summary>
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
    /// Begins or ends the pause of one holder, such as a screen. The battle resumes when the last holder lets go.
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
