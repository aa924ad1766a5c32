using Tarrowind.Bulwarth.City.UI.Controllers.Screens;

namespace Tarrowind.Bulwarth.Battle.UI.Controllers.Screens;

/// <summary>Opens the screens of a battle. The battle stands still while any of them is shown.</summary>
public sealed class BattleScreenSystem : ScreenSystem, IBackPressListener
{
    /// <summary>Lets the player watch the defeat before its screen opens.</summary>
    private const float SecondsBeforeDefeat = 2;

    private readonly BattleSession battle;
    private readonly Filter decided;
    private PauseScreen? pauseScreen;
    private ExitScreen? exitScreen;
    private TaskScreen? taskScreen;
    private ConfirmBoosterScreen? confirmBoosterScreen;
    private StoreAlertController? storeScreen;

    public BattleScreenSystem(BattleSession battle)
    {
        this.battle = battle;
        decided = battle.World.Filter<BattleFinish>();
        AddComponent(new BackPressListening(this));
        ScreenChanged += screen => battle.State.HoldPause(screen, screen.IsShown);
    }

    /// <summary>Whether a screen may interrupt the battle: it has begun, is undecided, and no other screen is open.</summary>
    public bool CanInterrupt => battle.State.battleStarted.Value && !battle.State.battleEnded.Value
        && decided.IsEmpty && Current == null;

    public void ShowPauseScreen()
    {
        if (CanInterrupt)
            ShowScreen(pauseScreen ??= new PauseScreen(battle, ShowExitScreen));
    }

    public void ShowTaskScreen()
    {
        if (CanInterrupt)
            ShowScreen(taskScreen ??= new TaskScreen(battle.Tasks));
    }

    public void ShowExitScreen() => ShowScreen(exitScreen ??= new ExitScreen(battle));

    public void ShowConfirmBooster(BoosterType boosterType)
    {
        if (!CanInterrupt)
            return;
        confirmBoosterScreen ??= new ConfirmBoosterScreen(battle);
        confirmBoosterScreen.BoosterType = boosterType;
        ShowScreen(confirmBoosterScreen);
    }

    public void ShowStoreScreen()
    {
        if (!CanInterrupt)
            return;
        // Sells only boosters that work at once, as the others are chosen before a battle.
        storeScreen ??= new StoreAlertController(battle.Player, BoosterShop.Instant) { CurrentTab = TabType.Boosters };
        ShowScreen(storeScreen);
    }

    public bool OnBackPress()
    {
        ShowPauseScreen();
        return true;
    }

    protected override void OnCreated()
    {
        var vibration = KRGC.Features.Vibration();
        ScreenChanged += screen =>
        {
            // Vibrates to confirm the player's answer.
            if (!screen.IsShown && screen.Type is ScreenType.Pause or ScreenType.Exit or ScreenType.ConfirmBooster)
                vibration.SimpleVibrate(TapticController.TapMilliseconds);
        };
    }

    protected override void OnFirstFrame()
    {
        Bind(battle.State.BattleWon.Where(static won => won), _ => ShowScreen(new WinAlertController(battle)));
        Bind(battle.State.BattleDefeated.Where(static defeated => defeated),
            _ => this.Later(SecondsBeforeDefeat, () => ShowScreen(new DefeatAlertController(battle))).InRealTime());
    }
}
