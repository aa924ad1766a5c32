using Tarrowind.Bulwarth.Battle.Model.Systems.Units;
using Tarrowind.Bulwarth.World.Randomizers;

namespace Tarrowind.Bulwarth.Tests.Battle;

/// <summary>
/// A battle with the real rules but without views. Unless it is <see cref="Shipped"/>, nothing happens by itself: the only
/// enemy comes after hours, towers don't break, and the numbers are round. Each test changes only what it is about.
/// </summary>
internal sealed class TestBattle : UnwatchedBattle
{
    /// <param name="wave">By default a late one, in which everything has been unlocked.</param>
    /// <param name="castle">Castle 1 has no well and no obelisk.</param>
    /// <param name="change">Edits the main configuration and the wave before the battle begins.</param>
    public TestBattle(
        int wave = 40, int castle = 1, int seed = 1, Action<JSONNode, JSONNode>? change = null, params BoosterType[] boosters)
        : this(Quiet(change), wave, castle, seed, boosters)
    {
    }

    private TestBattle(GameConfiguration config, int wave, int castle, int seed, params BoosterType[] boosters)
        : base(new WorldManagers(config, random: new Randomizer(seed))
        {
            Battles = { Castle = castle, Level = wave - 1, CastleWave = wave - 1 },
        }, boosters)
    {
    }

    public Entity Commandant => Only<Commandant>();

    public Entity Wall => Only<Wall>();

    /// <summary>A battle with the game's own configuration.</summary>
    public static TestBattle Shipped(int wave, int castle = 1, int seed = 1) => new(TestConfiguration.Load(), wave, castle, seed);

    public void Tap(Entity entity) => World.Add<Clicked>(entity);

    public Entity Only<T>() where T : struct => World.Only<T>();

    /// <summary>A platform or building by the id of its place.</summary>
    public Entity Place(long id)
    {
        Filter places = World.Filter<Placement>().Without<Commandant>().Without<WallUnit>();
        foreach (var place in places)
            if (World.Get<Placement>(place).placeId == id)
                return place;
        throw new InvalidOperationException($"There is no place {id}.");
    }

    /// <summary>An enemy that stands on the field and does nothing yet.</summary>
    public Entity AddEnemy(float x = 200, float health = 100, float dps = 0)
    {
        var enemy = World.NewEntityWithId();
        World.Set(enemy, new Enemy { id = 1 });
        World.Add<Ready>(enemy);
        World.Set(enemy, new Position { position = new Vector3(x, 170, 170) });
        World.Set(enemy, new Health { startAmount = health, currentAmount = health });
        World.Set(enemy, new Combatant { dps = dps });
        World.Add<AttackRadius>(enemy);
        return enemy;
    }

    /// <summary>A defender with 10 damage a second, on his platform.</summary>
    public Entity AddDefender(long platform, WallUnitType type = WallUnitType.Archer)
    {
        var defender = SpawnWallUnitSystem.Create(World, Save.Castle, type, Config.Unit(type), damage: 10);
        World.Set(defender, new Position
        {
            position = World.Get<BattlePlatform>(Place(platform)).unitPosition - new Vector3(20, 0, 0),
        });
        World.Station(defender, platform);
        World.Add<HasAssignedUnit>(Place(platform));
        return defender;
    }

    private static GameConfiguration Quiet(Action<JSONNode, JSONNode>? change) => TestConfiguration.Load((main, waves, _) =>
    {
        main["data"]["commandant_speed"] = 100;
        main["data"]["wall"]["unlock_destroy_level"] = 1000;
        foreach (var castle in main["collections"]["castles"])
            castle["has_fires"] = false;

        foreach (var unit in main["collections"]["units"])
        {
            unit["min_use_time"] = unit["max_use_time"] = 10;
            unit["attack_radius"] = 200;
            unit["move_speed"] = 100;
        }

        waves["waves"] = JSONNode.Parse("""
            [{
              "id": 1,
              "sets": [{ "index": 1, "time": 10000, "units": [{ "id": 1, "amount": 1, "health": 100, "dps": 1 }] }],
              "win_reward": { "money": 100, "bonus_money": 40, "crystal": 3, "token": 2, "crystal_prob": 1, "booster_amount": 1 },
              "loose_reward": { "money": 20, "bonus_money": 8, "crystal": 0, "token": 0, "crystal_prob": 0, "booster_amount": 0 },
              "tasks": {}
            }]
            """);
        change?.Invoke(main, waves["waves"][0]);
    });
}
