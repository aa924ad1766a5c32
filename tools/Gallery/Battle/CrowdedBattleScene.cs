/*
 * Crowds one battle with enemies, requests, damage, loot and queued clicks, so that all signs can
 * be seen together. The constructor prepares a wave with two tasks, makes filters over its world
 * and registers steps that build on each other: the first Ask raises requests, later ones shorten
 * their timers. Update keeps fighters from dying meanwhile, and a caller that wants the scene to
 * last also calls GoOn. The filters are shared by the steps, Update and GoOn.
 */
using Tarrowind.Bulwarth.Battle.Model.Components;
using Tarrowind.Bulwarth.Battle.Model.Components.Buildings;
using Tarrowind.Bulwarth.Battle.Model.Components.Enemies;
using Tarrowind.Bulwarth.Battle.Model.Components.Spawn;
using Tarrowind.Bulwarth.Battle.Model.Components.Supply;
using Tarrowind.Bulwarth.Battle.Model.Components.Units;
using Tarrowind.Bulwarth.Battle.Model.Systems.Utilities;
using Tarrowind.Engine.Entities;
using Tarrowind.GameCore.Frame.Json;

namespace Tarrowind.Gallery.Battle;

/// <summary>
/// A battle in which everything happens at once. After changing any sign on the battlefield, check here that all stay readable.
/// </summary>
public sealed class CrowdedBattleScene : GalleryScene, IUpdate
{
    private const int WavesOfCastle = 20;

    private readonly BattleWorld world;
    private readonly Filter platforms, buildings, barracks, defenders, waiting, fighters;

    public CrowdedBattleScene(int wave = 60)
    {
        // Waves count from 1 but the division needs zero-based numbers. Wave 60 gives 59 = 2 * 20
        // + 19, hence castle 3, Level 59 and CastleWave 19; wave 20 still belongs to castle 1.
        var (castle, castleWave) = Math.DivRem(wave - 1, WavesOfCastle);
        var player = new WorldManagers(TwoTasks(wave))
        {
            Battles =
            {
                Castle = castle + 1, Level = wave - 1, CastleWave = castleWave,
                BoosterHurricaneAmount = 2, BoosterMagicWandAmount = 12,
            },
        };
        var battle = new BattleSession(player, BoosterType.SuperDamage, BoosterType.SuperSpeed);
        ShowGame(new BattleScene(battle));
        world = battle.World;
        platforms = world.Filter<BattlePlatform>();
        buildings = world.Filter<Building>();
        defenders = world.Filter<WallUnit>();
        // Defenders who neither have a platform nor are on their way to one; the last step clicks
        // them.
        waiting = world.Filter<WallUnit>().Without<AssignedToPlatform>().Without<MovesToPosition>();
        barracks = world.Filter<Barracks>();
        fighters = world.Filter<Health>();

        Step("to battle", () => Click(Texts.BattleTasksClose));
        Step("everybody comes", () =>
        {
            BringEnemies();
            // Each defender starts 20 to the left of the place where he will stand, so he has a
            // short way to go.
            foreach (var platform in platforms)
                world.Set(platform, new SpawnWallUnit
                {
                    spawnPosition = world.Get<BattlePlatform>(platform).unitPosition - new Vector3(20, 0, 0),
                });
        });
        // Defenders without an open request only receive one here; the share of 0.9 applies to
        // those who already had one. The next two steps then turn down the timers of the requests.
        Step("all defenders have just asked for something", () => Ask(left: 0.9f));
        Step("nobody has come yet", () => Ask(left: 0.5f));
        Step("it is urgent", () => Ask(left: 0.2f));
        Step("the commandant comes empty-handed", () => Arrive(Platform(205)));
        Step("the commandant is to go everywhere", () =>
        {
            world.AddToAll<Clicked>(platforms);
            world.AddToAll<Clicked>(buildings);
        });
        Step("gold and trophies lie among the enemies", DropLoot);
        Step("two towers burn, two are about to fall", () =>
        {
            world.Add<Fire>(Platform(204));
            world.Add<Fire>(Platform(201));
            Break(Platform(202));
            Break(Platform(203));
        });
        // Does nothing itself: the breaking started by the step before needs time to run out.
        Step("they fall", () => { });
        Step("the next defender is there", () => world.Set(barracks.First, new SpawnWallUnit
        {
            spawnPosition = world.Get<EntrancePosition>(barracks.First).position,
        }));
        Step("the player looks where to send him", () => world.AddToAll<Clicked>(waiting));
    }

    /// <summary>Keeps the wall and everybody alive.</summary>
    public void Update()
    {
        foreach (var fighter in fighters)
        {
            ref var health = ref world.Get<Health>(fighter);
            // Refills early rather than at zero: with a startAmount of 100, 40 is left alone and
            // 39 goes back to 100. Damage stays visible, but a single blow of more than the
            // remaining share could still kill.
            if (health.currentAmount < health.startAmount * 0.4f)
                health.currentAmount = health.startAmount;
        }
    }

    /// <summary>Call this each frame to make the situation last: it keeps the timers of defenders and towers running.</summary>
    public void GoOn()
    {
        Wait(defenders);
        Wait(platforms);
    }

    /// <summary>
    /// Loads the built-in configuration with the tasks of one wave replaced, so that the battle has
    /// two tasks whatever the wave normally brings.
    /// </summary>
    private static GameConfiguration TwoTasks(int wave)
    {
        var waves = JSONNode.Parse(ConfigurationFiles.BuiltIn(GameConfiguration.WavesFile));
        // The array starts at zero, so wave 60 is entry 59.
        waves["waves"][wave - 1]["tasks"] = JSONNode.Parse("""{ "take_coins_count": 5, "max_yellow": 9 }""");
        var config = new GameConfiguration();
        // Only the waves file is swapped for the changed text; every other name is read from the
        // built-in files.
        config.Load(name => name == GameConfiguration.WavesFile ? waves.ToString() : ConfigurationFiles.BuiltIn(name));
        return config;
    }

    /// <summary>Brings the whole wave at once, spread over the field.</summary>
    private void BringEnemies()
    {
        // The fixed seed gives the same sequence of places in each run, so pictures of the scene
        // can be compared.
        var places = new Random(1);
        Filter enemies = world.Filter<Enemy>().Without<Ready>();
        foreach (var enemy in enemies)
        {
            // Get returns a reference, so this moves the enemy itself. Only X changes, to a whole
            // number from 0 to 229, since the upper bound is exclusive; the lane stays.
            world.Get<Position>(enemy).position.X = places.Next(0, 230);
            world.Add<Ready>(enemy);
        }
    }

    private void DropLoot()
    {
        for (var i = 0; i < 5; i++)
        {
            var loot = world.NewEntityWithId();
            // X grows by 45 while Y wraps within 100: i = 2 gives (130, 184), and i = 3 gives 111
            // % 100 = 11, so (175, 121). The pieces are scattered without overlapping.
            world.Set(loot, new Position { position = new Vector3(40 + 45 * i, 110 + 37 * i % 100, 0) });
            if (i % 2 == 0)
                world.Set(loot, new Gold { amount = 1500 });
            else
                world.Add<Trophy>(loot);
        }
    }

    private void Arrive(Entity platform)
    {
        Filter commandants = world.Filter<Commandant>();
        var tower = world.Get<BattlePlatform>(platform);
        // Position and platform id are set together, so that the commandant both appears beside
        // the tower and counts as standing there. He stands 20 to the right, opposite the side
        // from which defenders come.
        world.Set(commandants.First, new Position { position = tower.unitPosition + new Vector3(20, 0, 0) });
        world.Set(commandants.First, new StandOnPlatform { platformId = tower.platformId });
    }

    private void Break(Entity platform)
    {
        world.Add<Destroying>(platform);
        world.Add<PreparesDestroy>(platform);
        // The action gives the platform a timer, which Wait can hold up through GoOn.
        world.StartAction(platform, 0.8f);
    }

    /// <param name="left">The share of the defenders' patience that is left.</param>
    private void Ask(float left)
    {
        // Counts all defenders, also those who get no new request, so the kind of request follows
        // the place in the filter: 0 first aid, 1 water, 2 ammunition, 3 first aid again.
        var number = 0;
        foreach (var defender in defenders)
        {
            if (!world.HasOpenRequest(defender))
            {
                world.Add<UpdateTiming>(defender);
                if (number % 3 == 0)
                    world.Add<RequiresFirstAid>(defender);
                else if (number % 3 == 1)
                    world.Add<RequiresWater>(defender);
                else
                    world.Set(defender, new RequiresAmmo
                    {
                        type = InventoryActions.GetAmmoType(world.Get<UnitType>(defender).type),
                    });
            }
            else if (world.IsBusy(defender))
            {
                // The timer sits on an entity of its own, reached through PerformsAction, which is
                // why IsBusy is asked first. The reference makes the change below reach the stored
                // timer: with a duration of 10 and left at 0.2, 2 remain.
                ref var timer = ref world.Get<Timer>(world.Get<PerformsAction>(defender).timerEntity);
                timer.timeLeft = timer.duration * left;
            }

            number++;
        }
    }

    private void Wait(Filter busy)
    {
        foreach (var entity in busy)
        {
            if (!world.IsBusy(entity))
                continue;
            ref var timer = ref world.Get<Timer>(world.Get<PerformsAction>(entity).timerEntity);
            // Holds the timer at a fifth of its duration or more: of 10, a remainder of 1.5 goes
            // back to 2 while 6 stays. An action therefore doesn't run out as long as this is
            // called often enough.
            timer.timeLeft = MathF.Max(timer.timeLeft, timer.duration * 0.2f);
        }
    }

    private Entity Platform(long id) => world.FindPlatform(platforms, id);
}
