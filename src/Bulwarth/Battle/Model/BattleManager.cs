using Tarrowind.Bulwarth.Battle.Model.Installers;

namespace Tarrowind.Bulwarth.Battle.Model;

/// <summary>Runs the rules of a battle tick by tick, and pays and saves its reward.</summary>
public sealed class BattleManager(
    BattleWorld world, BattleState state, BattleSystemsInstaller systemsInstaller, WorldManagers player) : IDisposable
{
    private readonly Subject<Unit> systemsRan = new();
    private readonly Filter decided = world.Filter<BattleFinish>();

    /// <summary>The wave being fought. Fixed at the start, because a victory changes the next wave.</summary>
    private readonly int wave = player.Battles.NextWave(player.Config);

    /// <summary>The battle's rules. Null before <see cref="Initialize"/>.</summary>
    public SystemGroup? Systems { get; private set; }

    public bool CanStartBattle => Systems != null && !state.battleStarted.Value;

    /// <summary>The bonus is free in the first waves, won or lost. Later, the player must watch an advertisement.</summary>
    public bool IsBonusFree => player.Battles.Level - (state.battleWon.Value ? 1 : 0) < player.Config.data.noAdsWaves;

    /// <summary>Raised after every tick of the rules, in the same frame. The views update then.</summary>
    public Observable<Unit> SystemsRan => systemsRan;

    /// <summary>Sets the boosters chosen for this battle. <see cref="Initialize"/> uses them up.</summary>
    public void AddPermanentBoosters(List<BoosterType>? boosters) => state.permanentBoosters = boosters ?? [];

    public void Initialize()
    {
        Systems = new SystemGroup(systemsInstaller.Create());
        Systems.Initialize();
        // Subscribes before any view, so that a save with the result also has the reward, the lessons and the attempts.
        state.BattleWon.Where(static won => won).Subscribe(_ => OnWon());
        state.BattleDefeated.Where(static lost => lost).Subscribe(_ => End(BattleResult.Lose));
    }

    public void StartBattle()
    {
        if (Systems == null)
            Logger.Log("Battle manager should be initialize before starting the battle");
        if (!CanStartBattle)
            return;
        state.battleReward.crystals = 0;
        state.battleStarted.Value = true;
    }

    /// <summary>Runs the rules once, if the battle is under way and not paused. A long frame has several ticks.</summary>
    public void OnTick(float timePassed)
    {
        world.PlayFollowUps(timePassed);
        if (state.battleStarted.Value && !state.battleEnded.Value && !state.BattlePaused.CurrentValue)
            Run(timePassed);
    }

    /// <summary>Skips the last seconds of a decided battle, so that closing the game during them keeps the result.</summary>
    public void SkipToResult()
    {
        if (decided.IsEmpty || state.battleWon.Value || state.battleDefeated.Value)
            return;
        world.Get<PerformsAction>(decided.First).finished = true;
        Run(0);
    }

    /// <summary>Pauses or resumes for the tutorial, independently of any screen's pause.</summary>
    public void OnPaused(bool paused) => state.HoldPause(this, paused);

    /// <summary>Uses the hurricane or the magic wand, out of the player's stock.</summary>
    /// <returns>False if the player has none left; then nothing happens.</returns>
    public bool UseBooster(BoosterType booster)
    {
        if (player.Battles.GetBoosterAmount(booster) <= 0)
            return false;
        player.Battles.IncrementBooster(booster, -1);
        state.instantBooster = booster;
        return true;
    }

    /// <summary>Ends an undecided battle that the player leaves. It costs the same as a defeat, and pays nothing.</summary>
    public void GiveUp()
    {
        // Comes first, because ending the battle saves the game. Closing the window isn't giving up, and costs no life.
        player.Lives.Decrement();
        state.battleEnded.Value = true;
    }

    /// <summary>Pays the bonus that the player has earned.</summary>
    public void TakeBonus()
    {
        state.battleReward.tookBonus = true;
        ApplyBattleReward();
    }

    /// <summary>Pays a free bonus that the player hasn't declined. Called when they close the game.</summary>
    public void TakeGift()
    {
        if (IsBonusFree && state.battleReward is { applyFree: true, declinedBonus: false })
            TakeBonus();
    }

    /// <summary>Pays the parts of the reward that are due and not paid yet. Then saves the game.</summary>
    public void ApplyBattleReward()
    {
        ApplyBattleFreeReward();
        ApplyBattleBonusReward();
        player.Saves.Save(SavePriority.Default);
    }

    /// <summary>Pays the free part of the reward. Later calls do nothing.</summary>
    public void ApplyBattleFreeReward()
    {
        ref var reward = ref state.battleReward;
        if (reward.applyFree)
            return;
        reward.applyFree = true;
        reward.money = Whole(reward.money);
        reward.moneyFromField = Whole(reward.moneyFromField);
        player.Shopping.AddMoney(reward.money);
        player.Shopping.AddMoney(reward.moneyFromField);
        player.Upgrades.State.SkillPoints += reward.tokens;
        player.Fortune.State.FreeSpins += reward.freeSpins;
        player.Battles.IncrementBooster(reward.boosterType, reward.boosterAmount);
    }

    /// <summary>Pays the bonus, if the player has earned it. Later calls do nothing.</summary>
    public void ApplyBattleBonusReward()
    {
        ref var reward = ref state.battleReward;
        if (!reward.tookBonus || reward.applyBonus)
            return;
        reward.applyBonus = true;
        reward.bonusMoney = Whole(reward.bonusMoney);
        player.Shopping.AddCrystals(reward.crystals);
        player.Shopping.AddMoney(reward.bonusMoney);
    }

    public void Dispose()
    {
        Systems?.Destroy();
        world.End();
    }

    /// <summary>Rounds as the result pages do, so that small rewards pay exactly what is shown.</summary>
    private static CurrencyAmount Whole(CurrencyAmount gold) => Math.Round(gold, MidpointRounding.AwayFromZero);

    private void OnWon()
    {
        player.Tutorial.Save();
        player.Battles.HasNews = player.Announcements.Earned.Length > 0;
        foreach (var castle in player.Config.collections.castles)
            if (castle.Id > 1 && player.Battles.IsOpen(castle.Id, player.Config))
                player.Analytics.OpenNewCastle(castle.Id);
        End(BattleResult.Win);
    }

    private void End(BattleResult result)
    {
        player.Analytics.WaveEnded(result, wave, state.hp);
        ApplyBattleReward();
    }

    private void Run(float timePassed)
    {
        world.TimePassed = timePassed;
        Systems!.Run();
        systemsRan.OnNext(Unit.Default);
        world.IncrementTicks();
    }
}
