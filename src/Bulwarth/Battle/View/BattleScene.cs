using R3;
using Tarrowind.Bulwarth.Battle.Model;
using Tarrowind.Bulwarth.Configuration;
using Tarrowind.Bulwarth.Saving;
using Tarrowind.Bulwarth.World.Upgrading;
using Tarrowind.Content;
using Tarrowind.Engine.Entities;
using Tarrowind.Engine.Objects;

namespace Tarrowind.Bulwarth.Battle.View;

/// <summary>A battle that is seen and played.</summary>
public sealed class BattleScene : SceneObject, IUpdate
{
    private readonly BattleSession battle;
    private readonly SystemGroup views;

    public BattleScene(BattleSession battle)
    {
        this.battle = battle;
        var field = new BattleField();
        Children = [field];
        views = new SystemGroup("battle_view", new BattleViewInstaller(battle, field).Create());
        views.Initialize();
        Own(battle.Manager.SystemsRan.Subscribe(_ => views.Run()));
        Own(battle.Manager);
    }

    /// <summary>Any wave by itself. Nothing of it is kept.</summary>
    public static BattleScene Of(int wave, int seed)
    {
        var config = new GameConfiguration();
        config.Init(ConfigurationFiles.BuiltIn(GameConfiguration.MainFile), ConfigurationFiles.BuiltIn(GameConfiguration.WavesFile),
            ConfigurationFiles.BuiltIn(GameConfiguration.OffersFile));
        var save = new BattleSaveState { Level = wave - 1, CastleWave = wave - 1 };
        return new BattleScene(new BattleSession(config, save, new UpgradingState(), seed));
    }

    public void Update() => battle.Manager.OnTick(Stage.Clock.Delta);

    protected override void OnFirstFrame()
    {
        Stage.Sound.Music = Sounds.Music.Battle;
        battle.Manager.StartBattle();
    }

    protected override void OnDestroyed() => views.Destroy();
}
