using Tarrowind.Bulwarth.World.Randomizers;

namespace Tarrowind.Bulwarth.Tests.World;

/// <summary>A player's world with a clock that the test sets, and a save that survives restarts.</summary>
internal sealed class TestPlayer
{
    private static readonly string[] keys = ["battle", "shopping", "upgrades", "lives", "fortune", "artifacts"];

    /// <param name="level">Waves won, all of them in the first castle.</param>
    public TestPlayer(int level, int seed = 1)
    {
        World = Load(new SavesInMemory(), seed);
        World.Battles.Level = World.Battles.CastleWave = level;
    }

    /// <summary>Seconds since the first launch.</summary>
    public long Now { get; set; }

    public WorldManagers World { get; private set; }

    public double Gold => World.Shopping.State.Money;

    public double Crystals => World.Shopping.State.Crystals;

    /// <summary>Kills and restarts the game: whatever was not saved is lost.</summary>
    public void Restart() =>
        World = Load(new SavesInMemory([.. keys.Select(World.Saves.GetSaveDataByKey).OfType<SaveData>()]), 1);

    private WorldManagers Load(SavesInMemory saves, int seed) =>
        new(TestConfiguration.Load(), saves, () => Now, new Randomizer(seed));
}
