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
using Tarrowind.GameCore.Features.Save;

namespace Tarrowind.Bulwarth.Battle.Model;

/// <summary>One battle: its field, its rules, and all that they need of the world around it.</summary>
public class BattleSession
{
    public BattleSession(
        GameConfiguration config,
        BattleSaveState save,
        IUpgradingState upgrades,
        ArtifactManager artifacts,
        LivesManager lives,
        ShoppingManager shopping,
        FortuneState fortune,
        IRandomizer random,
        params BoosterType[] boosters)
    {
        (Config, Save, Upgrades, Artifacts) = (config, save, upgrades, artifacts);
        (Lives, Shopping, Fortune, Tutorial) = (lives, shopping, fortune, new TutorialManager(save));
        Layout = CastleLayout.Load(Library.Folder, save.Castle);
        Installer = new BattleSystemsInstaller(
            World, State, Layout, config, save, upgrades, artifacts, lives, Tutorial, random);
        Manager = new BattleManager(World, State, Installer, shopping, upgrades, save, fortune);
        Manager.AddPermanentBoosters([.. boosters]);
        Manager.Initialize();
    }

    /// <summary>A battle after which nothing is kept.</summary>
    public BattleSession(
        GameConfiguration config, BattleSaveState save, IUpgradingState upgrades, int seed, params BoosterType[] boosters)
        : this(
            config, save, upgrades, new ArtifactManager(new ArtifactState(), config, new SavesInMemory()),
            new LivesManager(new LivesState(), config, new SavesInMemory(), static () => 0),
            new ShoppingManager(new ShoppingState(), new SavesInMemory()), new FortuneState(), new Randomizer(seed), boosters)
    {
    }

    public BattleWorld World { get; } = new();

    public BattleState State { get; } = new();

    public BattleManager Manager { get; }

    public BattleSystemsInstaller Installer { get; }

    public CastleLayout Layout { get; }

    public GameConfiguration Config { get; }

    public BattleSaveState Save { get; }

    public IUpgradingState Upgrades { get; }

    public ArtifactManager Artifacts { get; }

    public LivesManager Lives { get; }

    public ShoppingManager Shopping { get; }

    public FortuneState Fortune { get; }

    public TutorialManager Tutorial { get; }

    public bool IsOver => State.battleWon.Value || State.battleDefeated.Value;
}
