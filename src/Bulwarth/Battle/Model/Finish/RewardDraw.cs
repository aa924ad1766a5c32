namespace Tarrowind.Bulwarth.Battle.Model;

/// <summary>
/// Decides the reward of this battle, which <see cref="BattleManager"/> pays. Once the next castle is open, the current one
/// gives only gold, and no more than the next new wave. That makes players move on.
/// </summary>
public sealed class RewardDraw(
    BattleState state, GameConfiguration config, BattleSaveState battles, ArtifactManager artifacts, IRandomizer random)
{
    /// <summary>Decides the reward of a won wave. Call it before the victory is counted, as that changes the next wave.</summary>
    public void ForVictory()
    {
        Fill(static wave => wave.winReward);
        if (battles.IsOnTheWay(config) && battles.Wave % config.data.fortune.wavesInterval == 0)
            state.battleReward.freeSpins++;
    }

    /// <summary>Decides the consolation for a lost wave.</summary>
    public void ForDefeat() => Fill(static wave => wave.looseReward);

    private void Fill(Func<WaveBase, WaveRewardBase> rewardOf)
    {
        var waves = config.collections.waves;
        var own = rewardOf(waves.At(battles.NextWave(config)));
        var ahead = rewardOf(waves.At(battles.Wave));
        ref var reward = ref state.battleReward;
        var moreGold = 1 + artifacts.GetValueForStat(StatType.WaveGoldReward);
        reward.money = Math.Min(own.money, ahead.money) * moreGold;
        reward.bonusMoney = Math.Min(own.bonusMoney, ahead.bonusMoney) * moreGold;
        if (!battles.IsOnTheWay(config))
            return;

        if (random.Range(0f, 1f) < own.crystalProb)
            reward.crystals = own.crystals;
        reward.tokens = own.tokens;
        reward.boosterAmount = own.boosterAmount;
        reward.boosterType = (BoosterType)random.Range(0, Enum.GetValues<BoosterType>().Length);
    }
}
