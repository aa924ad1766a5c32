using Tarrowind.Bulwarth.Battle.Model.Installers;

namespace Tarrowind.Bulwarth.Battle.Model;

/// <summary>Plays the rules of a battle frame by frame, and pays its reward.</summary>
public sealed class BattleManager(
    BattleWorld world,
    BattleState state,
    BattleSystemsInstaller systemsInstaller,
    ShoppingManager shoppingManager,
    IUpgradingState upgradingState,
    IBattleSaveState saveState,
    FortuneState fortuneState) : IDisposable
{
    private readonly Subject<Unit> systemsCreated = new(), systemsInitialized = new(), systemsRan = new(), onInitialized = new();
    private SystemGroup? battleSystems;
    private bool initialized;

    public IBattleState State => state;

    public bool CanStartBattle => initialized && !state.battleStarted.Value;

    /// <summary>The rules exist, the field is empty.</summary>
    public Observable<Unit> SystemsCreated => systemsCreated;

    /// <summary>The field is full.</summary>
    public Observable<Unit> SystemsInitialized => systemsInitialized;

    public Observable<Unit> OnInitialized => onInitialized;

    /// <summary>After every run, in the same frame. Views follow here.</summary>
    public Observable<Unit> SystemsRan => systemsRan;

    /// <summary>Chosen by the player for this battle. They are used up when it is initialized.</summary>
    public void AddPermanentBoosters(List<BoosterType>? boosters) => state.permanentBoosters = boosters ?? [];

    public void Initialize()
    {
        battleSystems = new SystemGroup("battle", systemsInstaller.Create());
        systemsCreated.OnNext(Unit.Default);
        battleSystems.Initialize();
        systemsInitialized.OnNext(Unit.Default);
        initialized = true;
        onInitialized.OnNext(Unit.Default);
    }

    public void StartBattle()
    {
        if (!initialized)
            Logger.Log("Battle manager should be initialize before starting the battle");
        if (!CanStartBattle)
            return;
        state.battleReward.crystals = 0;
        state.battleStarted.Value = true;
    }

    /// <summary>Once a frame.</summary>
    public void OnTick(float timePassed)
    {
        world.PlayFollowUps(timePassed);
        if (!state.battleStarted.Value || state.battleEnded.Value || state.BattlePaused.CurrentValue)
            return;

        world.TimePassed = timePassed;
        battleSystems!.Run();
        systemsRan.OnNext(Unit.Default);
        world.IncrementTicks();
    }

    /// <summary>The tutorial's pause. It neither ends that of a screen nor is ended by it.</summary>
    public void OnPaused(bool paused) => state.HoldPause(this, paused);

    public void ApplyBattleReward()
    {
        ApplyBattleFreeReward();
        ApplyBattleBonusReward();
    }

    /// <summary>Once a battle.</summary>
    public void ApplyBattleFreeReward()
    {
        ref var reward = ref state.battleReward;
        if (reward.applyFree)
            return;
        reward.applyFree = true;
        shoppingManager.AddMoney(reward.money);
        shoppingManager.AddMoney(reward.moneyFromField);
        upgradingState.SkillPoints += reward.tokens;
        fortuneState.FreeSpins += reward.freeSpins;
        saveState.IncrementBooster(reward.boosterType, reward.boosterAmount);
    }

    /// <summary>Once a battle, and only for those who earned it.</summary>
    public void ApplyBattleBonusReward()
    {
        ref var reward = ref state.battleReward;
        if (!reward.tookBonus || reward.applyBonus)
            return;
        reward.applyBonus = true;
        shoppingManager.AddCrystals(reward.crystals);
        shoppingManager.AddMoney(reward.bonusMoney);
    }

    public void Dispose()
    {
        battleSystems?.Destroy();
        world.End();
    }
}
