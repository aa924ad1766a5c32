using Tarrowind.Bulwarth.Battle;
using Tarrowind.Bulwarth.City;
using Tarrowind.Bulwarth.Start.Opening;

namespace Tarrowind.Bulwarth.Start;

/// <summary>Creates the game's scenes, and the games that the program can start.</summary>
public static class Scenes
{
    /// <summary>The scenes that <c>--scene NAME</c> can start.</summary>
    public static SceneList<Game> All(Switches switches)
    {
        var wave = switches["wave"] ?? 1;
        var seed = switches["seed"] ?? Random.Shared.Next();
        return new SceneList<Game>
        {
            { "opening", () => switches.Server is { } server ? new Game(server) : Game.WithOwnServer() },
            { "city", () => City(wave, seed) },
            { "battle", () => Battle(wave, seed) },
        };
    }

    public static bool IsTry(Switches switches) => switches.Scene is "city" or "battle";

    /// <summary>A trial game in the city, just before the given wave. It isn't saved.</summary>
    public static Game City(int wave, int seed) => Try(wave, seed, isInBattle: false);

    /// <summary>A trial game in the battle of the given wave. It isn't saved.</summary>
    public static Game Battle(int wave, int seed) => Try(wave, seed, isInBattle: true);

    public static SceneLoader Loader(SceneLoadParameters first) => new(Create, first, Recover);

    /// <summary>If a battle fails to open, returns to the city. For any other scene, offers to try again.</summary>
    public static void Recover(SceneLoader loader, SceneLoadParameters broken)
    {
        if (broken.SceneType == SceneType.Battle)
            loader.Sequence.LoadScene(new CitySceneLoadParameters(IsAfterVictory: false)).Start().Forget();
        else
            AppController.ShowErrorAlert(() => loader.Sequence.LoadScene(broken).Start().Forget());
    }

    private static SceneController Create(SceneLoader loader, SceneLoadParameters parameters)
    {
        return parameters switch
        {
            LoadingSceneLoadParameters opening => new LoadingSceneController(opening.Enter),
            WorldSceneLoadParameters world => new WorldSceneController(loader, world.Managers, world.BeginsInBattle),
            CitySceneLoadParameters city => new CitySceneController(loader, World(), city),
            BattleSceneLoadParameters battle => new BattleSceneController(loader, World(), battle.PermanentBoosters),
            _ => throw new ArgumentException($"There is no scene for {parameters}."),
        };

        // The world's scene stays open under the city and the battles.
        WorldManagers World() => ((WorldSceneController)loader[SceneType.World]).Managers;
    }

    private static Game Try(int wave, int seed, bool isInBattle)
    {
        var journey = new Journey(wave, ConfigurationFiles.LoadBuiltIn());
        // A battle starts with the last reward already spent. In the city, the player can spend it.
        if (isInBattle)
            journey.BuyUpgrades();
        // The journey's clock stands still, so its save is loaded into a world with the game's clock. The game's clock only
        // runs once the game has started.
        var config = journey.Player.Config;
        var saves = journey.Player.Saves;
        saves.Save(SavePriority.Default);
        var world = new WorldManagers(
            config, saves, static () => KRGC.Features.Chronometer().TotalTime, new Randomizer(seed));
        return new Game(Loader(new WorldSceneLoadParameters(world, isInBattle)));
    }
}
