using Tarrowind.Bulwarth.Battle.Model.Installers;

namespace Tarrowind.Bulwarth.Battle.Model;

/// <summary>Plays the rules of a battle frame by frame, and pays and saves its reward.</summary>
public sealed class BattleManager(
    BattleWorld world, BattleState state, BattleSystemsInstaller systemsInstaller, WorldManagers player) : IDisposable
{
    private readonly Subject<Unit> systemsRan = new();
    private readonly Filter decided = world.Filter<BattleFinish>();

    /// <summary>Taken now, as a victory raises the level.</summary>
    private readonly int wave = player.Battles.NextWave(player.Config);

    /// <summary>The rules, from <see cref="Initialize"/> on.</summary>
    public SystemGroup? Systems { get; private set; }

    public bool CanStartBattle => Systems != null && !state.battleStarted.Value;

    /// <summary>The bonus of the first waves is a gift, won or lost. Later ones cost an advertisement.</summary>
    public bool IsBonusFree => player.Battles.Level - (state.battleWon.Value ? 1 : 0) < player.Config.data.noAdsWaves;

    /// <summary>After every run, in the same frame. Views follow here.</summary>
    public Observable<Unit> SystemsRan => systemsRan;

    /// <summary>Chosen by the player for this battle. They are used up when it is initialized.</summary>
    public void AddPermanentBoosters(List<BoosterType>? boosters) => state.permanentBoosters = boosters ?? [];

    public void Initialize()
    {
        Systems = new SystemGroup(systemsInstaller.Create());
        Systems.Initialize();
        // Before any view hears of the result, so that no save ever holds it without its reward, its lessons and its attempt.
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

    /// <summary>One run of the rules, unless the battle stands still. A long frame has several.</summary>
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

    /// <summary>The tutorial's pause. It neither ends that of a screen nor is ended by it.</summary>
    public void OnPaused(bool paused) => state.HoldPause(this, paused);

    /// <summary>The hurricane or the magic wand, out of the player's stock.</summary>
    /// <returns>False when there is none left; then nothing happens.</returns>
    public bool UseBooster(BoosterType booster)
    {
        if (player.Battles.GetBoosterAmount(booster) <= 0)
            return false;
        player.Battles.IncrementBooster(booster, -1);
        state.instantBooster = booster;
        return true;
    }

    /// <summary>The player leaves an undecided battle. That costs what a defeat does, and pays nothing.</summary>
    public void GiveUp()
    {
        // First, as the game is saved when the battle ends. Closing the window in mid-battle is no giving up, and costs no life.
        player.Lives.Decrement();
        state.battleEnded.Value = true;
    }

    /// <summary>The player has earned the bonus.</summary>
    public void TakeBonus()
    {
        state.battleReward.tookBonus = true;
        ApplyBattleReward();
    }

    /// <summary>The player closes the game. A gift that they have not turned down is theirs.</summary>
    public void TakeGift()
    {
        if (IsBonusFree && state.battleReward is { applyFree: true, declinedBonus: false })
            TakeBonus();
    }

    /// <summary>Pays what is due and not paid yet, and saves the game.</summary>
    public void ApplyBattleReward()
    {
        ApplyBattleFreeReward();
        ApplyBattleBonusReward();
        player.Saves.Save(SavePriority.Default);
    }

    /// <summary>Once a battle.</summary>
    public void ApplyBattleFreeReward()
    {
        ref var reward = ref state.battleReward;
        if (reward.applyFree)
            return;
        reward.applyFree = true;
        (reward.money, reward.moneyFromField) = (Whole(reward.money), Whole(reward.moneyFromField));
        player.Shopping.AddMoney(reward.money);
        player.Shopping.AddMoney(reward.moneyFromField);
        player.Upgrades.State.SkillPoints += reward.tokens;
        player.Fortune.State.FreeSpins += reward.freeSpins;
        player.Battles.IncrementBooster(reward.boosterType, reward.boosterAmount);
    }

    /// <summary>Once a battle, and only if the player has earned it.</summary>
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

    /// <summary>As the result pages show it: the player's gold then grows by just what they can add up.</summary>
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
