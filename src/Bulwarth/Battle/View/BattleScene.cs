using Tarrowind.Bulwarth.Battle.UI.Controllers.Panels;
using Tarrowind.GameCore.Ui.Alerts;

namespace Tarrowind.Bulwarth.Battle.View;

/// <summary>A battle that is seen and played.</summary>
public sealed class BattleScene : SceneObject, IUpdate
{
    /// <summary>Before the report of the wave and the last saves, which all need the result.</summary>
    private const int LeavingPriority = -11;

    /// <summary>
    /// Seconds. An errand takes several runs of the rules, so with one run a frame it would take longer on slow machines. Screens
    /// with 30 frames a second just need no second run.
    /// </summary>
    private const float LongestRun = 0.04f;

    private readonly BattleScreenSystem screens;
    private AlertsFeature alerts = null!;

    public BattleScene(BattleSession battle)
    {
        Battle = battle;
        var field = new BattleField(new CastleLook(battle.Save.Castle));
        screens = new BattleScreenSystem(battle);
        var display = new HeadUpDisplay(battle, screens);
        var front = new Canvas { Children = [display, screens] };
        Children = [field, front];
        AddComponent(new BattleAudioController(Sounds.Music.Battle, battle.State));
        Views = new SystemGroup(new BattleViewInstaller(battle, field, display, screens).Create());
        Views.Initialize();
        front.Add(new BattlePanels(battle, display).Teach(this, screens));
        Own(battle.Manager.SystemsRan.Subscribe(_ => Views.Run()));
        Own(battle.Manager);
    }

    public BattleSession Battle { get; }

    /// <summary>What shows the results of the rules.</summary>
    public SystemGroup Views { get; }

    public void Update()
    {
        // An alert may come in mid-battle, as for a bonus code that is answered late.
        Battle.State.HoldPause(alerts, alerts.IsShowing);
        var runs = Math.Max(1, (int)MathF.Ceiling(Stage.Clock.Delta / LongestRun));
        for (var run = 0; run < runs; run++)
            Battle.Manager.OnTick(Stage.Clock.Delta / runs);
        // After the rules: their first run sets up the battlefield that is seen behind the page.
        if (Stage.Application.IsTurnedAway)
            screens.ShowPauseScreen();
    }

    protected override void OnCreated() => alerts = KRGC.Features.Alerts();

    protected override void OnFirstFrame()
    {
        Own(Stage.Application.Listen(LeavingPriority, paused: Leave, quitting: Battle.Manager.TakeGift));
        Battle.Manager.StartBattle();
    }

    protected override void OnDestroyed() => Views.Destroy();

    /// <summary>The window is minimised or closed. Whoever comes back is not dropped into the fight.</summary>
    private void Leave()
    {
        Battle.Manager.SkipToResult();
        screens.ShowPauseScreen();
    }
}
