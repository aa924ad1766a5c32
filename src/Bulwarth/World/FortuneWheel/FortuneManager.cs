using Tarrowind.Bulwarth.Common.Utilities;
using static Tarrowind.Bulwarth.Configuration.Base.FortuneRewardBase;

namespace Tarrowind.Bulwarth.World.FortuneWheel;

/// <summary>
/// The rules of the wheel of fortune. A spin is paid for, decided and saved before the wheel turns, so quitting in mid-spin
/// neither loses the prize nor gives another draw.
/// </summary>
public sealed class FortuneManager(
    FortuneState state, GameConfiguration config, ISaveProvider saveProvider, ShoppingManager shopping, LivesManager lives,
    ArtifactManager artifacts, BattleSaveState battles, AnalyticsManager analytics, IRandomizer random) : ISaveable
{
    /// <summary>The artifact that the scripted spins of a new player give.</summary>
    public const int FirstArtifactId = 8;

    /// <summary>The wheel opens when this is the next wave.</summary>
    private const int UnlockWave = 6;

    /// <summary>Waves won when the player is reminded of the wheel.</summary>
    private const int ReminderLevel = 10;

    private const string PendingKey = "pending_outcome";

    public FortuneState State => state;

    /// <summary>In their order on the wheel.</summary>
    public IReadOnlyList<OutcomeBase> Outcomes { get; } = [.. config.collections.outcomes];

    public bool IsOpen => battles.Wave >= UnlockWave;

    /// <summary>In crystals.</summary>
    public double SpinPrice => config.data.fortune.crystalSpinPrice;

    /// <summary>Waves won towards the next free spin; the full number while one is available.</summary>
    public int WavesTowardsFreeSpin =>
        state.FreeSpins > 0 ? config.data.fortune.wavesInterval : battles.Level % config.data.fortune.wavesInterval;

    /// <summary>Whether to remind the player of a free spin, right after wave <see cref="ReminderLevel"/> is won.</summary>
    public bool IsReminderDue => battles.Level == ReminderLevel && analytics.AttemptsToWin == 1 && state.FreeSpins > 0;

    public void Initialize()
    {
        saveProvider.AddSaveable(this);
        var data = saveProvider.GetSaveDataByKey("fortune")?.Data ?? JSONNode.Object();
        state.FreeSpins = data["free_spins"].AsInt();
        state.TotalSpins = data["total_spins"].AsInt();
        state.CurrentOutcome = data.Has(PendingKey) ? config.collections.outcomes.GetById(data[PendingKey].AsInt()) : null;
        state.IsRewardPending = state.CurrentOutcome != null;
    }

    /// <returns>Whether a spin has begun. If not, nothing has changed.</returns>
    public bool SpinForFree()
    {
        if (state.IsRewardPending || state.FreeSpins < 1)
            return false;
        state.FreeSpins--;
        ProcessSpin(isForCrystals: false);
        return true;
    }

    /// <inheritdoc cref="SpinForFree"/>
    public bool SpinForCrystals()
    {
        if (state.IsRewardPending || !shopping.SpendCrystals(SpinPrice))
            return false;
        ProcessSpin(isForCrystals: true);
        return true;
    }

    /// <summary>Gives the prize of the last spin, unless that has already been done.</summary>
    public void ApplyReward()
    {
        if (state is not { IsRewardPending: true, CurrentOutcome.reward: var reward })
            return;
        state.IsRewardPending = false;
        var isScripted = state.TotalSpins <= config.data.fortune.firstOutcomes.Length;
        shopping.AddCrystals(reward.crystals);
        switch (reward.type)
        {
            case TypeReward.ExtraSpin:
                state.FreeSpins++;
                break;
            case TypeReward.Booster:
                reward.BoosterType = isScripted ? BoosterType.Hurricane : Any(Enum.GetValues<BoosterType>());
                battles.IncrementBooster(reward.BoosterType, reward.boosters);
                break;
            case TypeReward.Immortality:
                lives.EnableImmortality(reward.immortalTime);
                break;
            case TypeReward.Artifact:
                GiveArtifacts(reward, isScripted);
                break;
        }

        saveProvider.Save(SavePriority.Default);
    }

    public void ResetOutcomes() => state.RespinsCount = 0;

    /// <summary>Adds the free spins of a bonus code.</summary>
    public void AddBasicParameters(JSONNode data) => state.FreeSpins = Math.Max(0, state.FreeSpins + data["spins"].AsInt());

    public SaveData ToSaveData()
    {
        var data = JSONNode.Object();
        data["free_spins"] = state.FreeSpins;
        data["total_spins"] = state.TotalSpins;
        if (state.IsRewardPending)
            data[PendingKey] = state.CurrentOutcome!.Id;
        return new SaveData("fortune", data);
    }

    private void ProcessSpin(bool isForCrystals)
    {
        var script = config.data.fortune.firstOutcomes;
        var scripted = state.TotalSpins < script.Length ? config.collections.outcomes.GetById(script[state.TotalSpins]) : null;
        var outcome = scripted ?? RandomUtils.GetRandomItem(Outcomes, Weight, random)!;
        state.CurrentOutcome = outcome;
        state.IsRewardPending = true;
        if (outcome.reward.type == TypeReward.ExtraSpin)
            state.RespinsCount++;
        state.TotalSpins++;
        analytics.SpinRoulette(isForCrystals, outcome.reward.type.ToString(), battles.Wave);
        saveProvider.Save(SavePriority.Default);
    }

    private float Weight(OutcomeBase outcome) => state.RespinsCount switch
    {
        < 1 => outcome.baseProb,
        1 => outcome.respinProb,
        _ => outcome.rerespinProb,
    };

    private void GiveArtifacts(FortuneRewardBase reward, bool isScripted)
    {
        var candidates = config.collections.artifacts
            .Where(one => isScripted ? one.Id == FirstArtifactId : one.rarity == reward.artifactRarity).ToArray();
        if (candidates.Length == 0)
            return;
        var artifact = Any(candidates);
        reward.ArtifactId = artifact.Id;
        for (var i = 0; i < reward.artifactsAmount; i++)
            artifacts.AddArtifact(artifact);
    }

    private T Any<T>(T[] choices) => choices[random.Range(0, choices.Length)];
}
