using Tarrowind.Bulwarth.Battle.UI.Controllers.Panels;
using Tarrowind.GameCore.Ui.Alerts;

namespace Tarrowind.Bulwarth.Battle.View;

/// <summary>A battle on the screen: its field, display, screens and lessons.</summary>
public sealed class BattleScene : SceneObject, IUpdate
{
    /// <summary>Runs before the wave's report and the last saves, which all need the battle's result.</summary>
    private const int LeavingPriority = -11;

    /// <summary>
    /// The longest tick of the rules, in seconds. Longer frames get several ticks. Each errand takes the commandant a few ticks,
    /// so long ones would slow him down on slow machines.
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

    /// <summary>The systems that show the results of the rules.</summary>
    public SystemGroup Views { get; }

    public void Update()
    {
        // An alert may appear in mid-battle, for instance when a bonus code is answered late.
        Battle.State.HoldPause(alerts, alerts.IsShowing);
        var runs = Math.Max(1, (int)MathF.Ceiling(Stage.Clock.Delta / LongestRun));
        for (var run = 0; run < runs; run++)
            Battle.Manager.OnTick(Stage.Clock.Delta / runs);
        // After the rules: their first run sets up the battlefield that is seen behind the pause screen.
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

    /// <summary>Called when the player leaves, for instance by minimising the window. They return to a paused battle.</summary>
    private void Leave()
    {
        Battle.Manager.SkipToResult();
        screens.ShowPauseScreen();
    }
}
