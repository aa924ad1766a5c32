using Tarrowind.Bulwarth.Battle.Model;
using Tarrowind.Bulwarth.Battle.Model.Components;
using Tarrowind.Bulwarth.Battle.Model.Components.Finish;
using Tarrowind.Engine.Entities;
using Tarrowind.Engine.Time;
using Tarrowind.GameCore;
using Tarrowind.GameCore.Ui.BackPress;

namespace Tarrowind.Bulwarth.Battle.UI.Controllers.Screens;

/// <summary>Opens the screens of a battle: when the player asks for them, and when it is over.</summary>
public sealed class BattleScreenSystem(BattleSession battle) : ScreenSystem, IBackPressListener
{
    /// <summary>So long the player sees his wall fall.</summary>
    private const float SecondsBeforeDefeat = 2;

    private readonly Filter pauseButtons = battle.World.Filter<Pause>(), decided = battle.World.Filter<BattleFinish>();

    /// <summary>Not over another screen, and not when the battle is decided: it would go on when the player comes back.</summary>
    private bool CanPause => battle.State.battleStarted.Value && !battle.State.battlePaused.Value && decided.IsEmpty;

    public void ShowPauseScreen()
    {
        if (!CanPause)
            return;
        battle.World.AddToAll<Clicked>(pauseButtons);
        Open(new PauseScreen(battle));
    }

    public void ShowTaskScreen()
    {
        if (CanPause)
            Open(new TaskScreen(battle));
    }

    public void ShowExitScreen() => Open(new ExitScreen(battle));

    public void ShowConfirmBooster(BoosterType boosterType)
    {
        if (CanPause)
            Open(new ConfirmBoosterScreen(battle, boosterType));
    }

    public void ShowWinScreen() => Open(new WinAlertController(battle));

    public void ShowDefeatScreen() => Open(new DefeatAlertController(battle));

    public bool OnBackPress()
    {
        ShowPauseScreen();
        return true;
    }

    protected override void OnFirstFrame()
    {
        KRGC.Features.BackPress().AddListener(this);
        Bind(battle.State.BattleWon, won =>
        {
            if (won)
                ShowWinScreen();
        });
        Bind(battle.State.BattleDefeated, defeated =>
        {
            if (defeated)
                this.Later(SecondsBeforeDefeat, ShowDefeatScreen).InRealTime();
        });
    }

    protected override void OnDestroyed() => KRGC.Features.BackPress().RemoveListener(this);

    /// <summary>Each is made for its moment; those that are closed are not needed any more.</summary>
    private void Open(Screen screen)
    {
        foreach (var closed in Children.Where(static child => !child.Active))
            closed.Destroy();
        ShowScreen(screen);
    }
}
