using Tarrowind.Bulwarth.Battle.UI.Controllers.Panels;

namespace Tarrowind.Bulwarth.Battle.View;

/// <summary>A battle that is seen and played.</summary>
public sealed class BattleScene : SceneObject, IUpdate
{
    private readonly SystemGroup views;

    public BattleScene(BattleSession battle)
    {
        Battle = battle;
        var field = new BattleField(new CastleLook(battle.Save.Castle));
        var screens = new BattleScreenSystem(battle);
        var display = new HeadUpDisplay(battle, screens);
        var front = new Canvas { Children = [display, screens] };
        Children = [field, front];
        AddComponent(new BattleAudioController(Sounds.Music.Battle, battle.State));
        views = new SystemGroup("battle_view", new BattleViewInstaller(battle, field, display, screens).Create());
        views.Initialize();
        front.Add(new BattlePanels(battle, display).Teach(this, screens));
        Own(battle.Manager.SystemsRan.Subscribe(_ => views.Run()));
        Own(battle.Manager);
    }

    public BattleSession Battle { get; }

    public void Update() => Battle.Manager.OnTick(Stage.Clock.Delta);

    protected override void OnFirstFrame() => Battle.Manager.StartBattle();

    protected override void OnDestroyed() => views.Destroy();
}
