using R3;
using Tarrowind.Bulwarth.Battle.Model;
using Tarrowind.Bulwarth.Battle.View;
using Tarrowind.Bulwarth.Configuration;
using Tarrowind.Bulwarth.Opening;
using Tarrowind.Bulwarth.Saving;
using Tarrowind.Bulwarth.World.Artifact;
using Tarrowind.Bulwarth.World.FortuneWheel;
using Tarrowind.Bulwarth.World.Lives;
using Tarrowind.Bulwarth.World.Randomizers;
using Tarrowind.Bulwarth.World.Shopping;
using Tarrowind.Bulwarth.World.Upgrading;
using Tarrowind.Engine.Objects;

namespace Tarrowind.Bulwarth.Shell;

/// <summary>Leads the player from wave to wave. What he wins goes with him, and is gone when the game ends.</summary>
public sealed class Campaign : SceneObject
{
    private readonly GameConfiguration config = new();
    private readonly BattleSaveState save;
    private readonly UpgradingState upgrades = new();
    private readonly FortuneState fortune = new();
    private readonly ArtifactManager artifacts;
    private readonly LivesManager lives;
    private readonly ShoppingManager shopping;
    private readonly Randomizer random;
    private readonly Curtain curtain = new();
    private SceneObject? scene;

    /// <param name="wave">The first one that he will play.</param>
    private Campaign(int wave, int seed)
    {
        config.Init(ConfigurationFiles.BuiltIn(GameConfiguration.MainFile), ConfigurationFiles.BuiltIn(GameConfiguration.WavesFile),
            ConfigurationFiles.BuiltIn(GameConfiguration.OffersFile));
        save = new BattleSaveState { Level = wave - 1, CastleWave = wave - 1 };
        // Their keepers never ask for the save that they do not get.
        artifacts = new ArtifactManager(new ArtifactState(), config, null!);
        lives = new LivesManager(new LivesState(), config, null!, () => 0);
        shopping = new ShoppingManager(new ShoppingState(), null!);
        random = new Randomizer(seed);
        Add(curtain);
    }

    public static Campaign FromTheCastle()
    {
        var campaign = new Campaign(wave: 1, Random.Shared.Next());
        campaign.Show(new OpeningScene(campaign.ToBattle));
        return campaign;
    }

    public static Campaign FromWave(int wave, int seed)
    {
        var campaign = new Campaign(wave, seed);
        campaign.Show(campaign.NextBattle());
        return campaign;
    }

    private void ToBattle() => curtain.Fall(() => Show(NextBattle()));

    private BattleScene NextBattle()
    {
        var battle = new BattleSession(config, save, upgrades, artifacts, lives, shopping, fortune, random);
        var next = new BattleScene(battle);
        next.Bind(battle.State.BattleEnded.Where(ended => ended), _ => ToBattle());
        return next;
    }

    private void Show(SceneObject next)
    {
        scene?.Destroy();
        scene = Add(next);
        curtain.BringToFront();
    }
}
