using Tarrowind.Bulwarth.Battle.Model;
using Tarrowind.Bulwarth.Configuration;
using Tarrowind.Bulwarth.Saving;
using Tarrowind.Bulwarth.World.Artifact;
using Tarrowind.Bulwarth.World.FortuneWheel;
using Tarrowind.Bulwarth.World.Lives;
using Tarrowind.Bulwarth.World.Randomizers;
using Tarrowind.Bulwarth.World.Shopping;
using Tarrowind.Bulwarth.World.Upgrading;
using Tarrowind.GameCore.Features.Save;

namespace Tarrowind.Bulwarth.World;

/// <summary>All that the player has reached and owns.</summary>
public sealed class Progress
{
    private readonly GameConfiguration config = new();
    private readonly BattleSaveState battles = new();
    private readonly UpgradingState upgrades = new();
    private readonly FortuneState fortune = new();
    private readonly ArtifactManager artifacts;
    private readonly ShoppingManager shopping;
    private readonly LivesManager lives;
    private readonly ISaveProvider? save;

    /// <summary>An ordinary player before any wave. Nothing of it is kept.</summary>
    public Progress(int wave) : this(null, static () => 0, ConfigurationFiles.BuiltIn)
    {
        var journey = new Journey(wave, config);
        (battles, upgrades) = (journey.Battles, journey.Upgrades);
    }

    /// <summary>The player as he left the game.</summary>
    /// <param name="totalTime">Seconds lived since the first launch.</param>
    /// <param name="newestText">A configuration file by its name.</param>
    public static Progress Restore(ISaveProvider save, Func<long> totalTime, Func<string, string> newestText)
    {
        var progress = new Progress(save, totalTime, newestText);
        new BattleSaveManager(progress.battles, progress.config, save, totalTime).Initialize();
        new UpgradingManager(progress.upgrades, save).Initialize();
        new FortuneManager(progress.fortune, save).Initialize();
        progress.artifacts.Initialize();
        progress.shopping.Initialize();
        progress.lives.Initialize();
        return progress;
    }

    // Without a save the keepers are never asked to keep anything.
    private Progress(ISaveProvider? save, Func<long> totalTime, Func<string, string> newestText)
    {
        this.save = save;
        config.Load(newestText);
        artifacts = new ArtifactManager(new ArtifactState(), config, save!);
        shopping = new ShoppingManager(new ShoppingState(), save!);
        lives = new LivesManager(new LivesState(), config, save!, totalTime);
    }

    /// <summary>The next wave.</summary>
    public BattleSession NextBattle(IRandomizer random) =>
        new(config, battles, upgrades, artifacts, lives, shopping, fortune, random);

    public void Save() => save?.Save(SavePriority.Default);
}
