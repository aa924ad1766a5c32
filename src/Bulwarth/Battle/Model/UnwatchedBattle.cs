using R3;
using Tarrowind.Bulwarth.Battle.Model.Configurations;
using Tarrowind.Bulwarth.Battle.Model.Installers;
using Tarrowind.Bulwarth.Configuration;
using Tarrowind.Bulwarth.Saving;
using Tarrowind.Bulwarth.World.Artifact;
using Tarrowind.Bulwarth.World.FortuneWheel;
using Tarrowind.Bulwarth.World.Lives;
using Tarrowind.Bulwarth.World.Randomizers;
using Tarrowind.Bulwarth.World.Shopping;
using Tarrowind.Bulwarth.World.Tutorial;
using Tarrowind.Bulwarth.World.Upgrading;
using Tarrowind.Engine.Hosting;

namespace Tarrowind.Bulwarth.Battle.Model;

/// <summary>A whole battle without window, figures and save, as fast as one likes: for tests, measurements and balancing.</summary>
public class UnwatchedBattle
{
    public UnwatchedBattle(GameConfiguration config, BattleSaveState save, UpgradingState upgrades, int seed, params BoosterType[] boosters)
    {
        (Config, Save, Upgrades) = (config, save, upgrades);
        // Their keepers never ask for the save that they do not get.
        Artifacts = new ArtifactManager(new ArtifactState(), config, null!);
        Lives = new LivesManager(new LivesState(), config, null!, () => 0);
        Shopping = new ShoppingManager(new ShoppingState(), null!);

        Layout = CastleLayout.Load(Library.Folder, save.Castle);
        Installer = new BattleSystemsInstaller(
            World, State, Layout, config, save, upgrades, Artifacts, Lives, new TutorialManager(save), new Randomizer(seed));
        Manager = new BattleManager(World, State, Installer, Shopping, upgrades, save, Fortune);
        var figures = new MissingFigures(World);
        Manager.SystemsRan.Subscribe(_ => figures.Run());
        Manager.AddPermanentBoosters([.. boosters]);
        Manager.Initialize();
        Manager.StartBattle();
    }

    public BattleWorld World { get; } = new();

    public BattleState State { get; } = new();

    public BattleManager Manager { get; }

    public BattleSystemsInstaller Installer { get; }

    public CastleLayout Layout { get; }

    public GameConfiguration Config { get; }

    public BattleSaveState Save { get; }

    public UpgradingState Upgrades { get; }

    public ArtifactManager Artifacts { get; }

    public LivesManager Lives { get; }

    public ShoppingManager Shopping { get; }

    public FortuneState Fortune { get; } = new();

    public bool IsOver => State.battleWon.Value || State.battleDefeated.Value;

    /// <summary>Whole frames, at least one.</summary>
    public void Run(float seconds, int framesPerSecond = 60)
    {
        for (var frames = MathF.Max(1, MathF.Round(seconds * framesPerSecond)); frames > 0; frames--)
            Manager.OnTick(1f / framesPerSecond);
    }

    /// <summary>A single frame.</summary>
    public void Run() => Run(0);
}
