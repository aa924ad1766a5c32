namespace Tarrowind.Bulwarth.Battle.Model;

/// <summary>Decides what a wave pays. <see cref="BattleManager"/> pays it.</summary>
public sealed class RewardDraw(BattleState state, GameConfiguration config, ArtifactManager artifacts, IRandomizer random)
{
    /// <param name="leadsOn">Only such victories count towards the next free spin.</param>
    public void ForVictory(int wave, bool leadsOn)
    {
        Fill(config.collections.waves.At(wave).winReward);
        if (leadsOn && wave % config.data.fortune.wavesInterval == 0)
            state.battleReward.freeSpins++;
    }

    /// <summary>The consolation for a lost wave.</summary>
    public void ForDefeat(int wave) => Fill(config.collections.waves.At(wave).looseReward);

    private void Fill(WaveRewardBase wave)
    {
        ref var reward = ref state.battleReward;
        var moreGold = 1 + artifacts.GetValueForStat(StatType.WaveGoldReward);
        reward.money = wave.money * moreGold;
        reward.bonusMoney = wave.bonusMoney * moreGold;
        if (random.Range(0f, 1f) < wave.crystalProb)
            reward.crystals = wave.crystals;
        reward.tokens = wave.tokens;
        reward.boosterAmount = wave.boosterAmount;
        reward.boosterType = (BoosterType)random.Range(0, Enum.GetValues<BoosterType>().Length);
    }
}
