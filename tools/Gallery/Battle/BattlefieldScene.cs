/*
 * Builds a complete battle for each configured castle and then damages the last one to show its
 * signs. FightFor replaces the scene, the world and the three filters together, and the later
 * steps work on whatever it set last. Towers are addressed by platform ids 201 to 205, so these
 * must exist in the last castle's battle.
 */
using Tarrowind.Bulwarth.Battle.Model.Components;
using Tarrowind.Bulwarth.Battle.Model.Components.Booster;
using Tarrowind.Bulwarth.Battle.Model.Components.Buildings;
using Tarrowind.Bulwarth.Battle.Model.Systems.Utilities;
using Tarrowind.Engine.Entities;

namespace Tarrowind.Gallery.Battle;

/// <summary>A real battle for each castle, with steps that bring trouble to towers and buildings.</summary>
public sealed class BattlefieldScene : GalleryScene
{
    private readonly GameConfiguration config = ConfigurationFiles.LoadBuiltIn();
    private BattleScene scene = null!;
    private BattleWorld world = null!;
    private Filter platforms = null!, buildings = null!, commandants = null!;

    public BattlefieldScene()
    {
        FightFor(castle: 1);
        for (var castle = 1; castle <= config.collections.castles.Count; castle++)
        {
            // A for loop has a single variable for all its rounds, and the steps may run after it
            // has ended; without this copy they would then all see Count + 1.
            var chosen = castle;
            Step($"fight for castle {castle}", () => FightFor(chosen));
        }

        Step("two towers burn, one trembles, one lies broken, one is repaired", () =>
        {
            world.Add<Fire>(Platform(204));
            world.Add<Fire>(Platform(201));
            world.Add<Destroying>(Platform(202));
            world.Add<PreparesDestroy>(Platform(202));
            world.Add<Destroying>(Platform(203));
            world.Add<Destroying>(Platform(205));
            world.Add<Heal>(Platform(205));
        });
        Step("everything is queued", () =>
        {
            world.AddToAll<Clicked>(buildings);
            world.AddToAll<Clicked>(platforms);
        });
        Step("the hurricane blows", () => world.Add<HurricaneBooster>(commandants.First));
        Step("the magic wand mends", () => world.Add<MagicWandBooster>(commandants.First));
        // The filter is made when the check runs and looks for platforms that still have
        // Destroying, which the steps above gave to 202, 203 and 205.
        Check("all towers stand again", () =>
        {
            Filter broken = world.Filter<BattlePlatform>().With<Destroying>();
            return broken.IsEmpty;
        });
        Step("look behind it", () => Show(new Canvas { Children = [new BattleObserver(scene)] }));
    }

    private void FightFor(int castle)
    {
        // The old battle goes first, so that lookups through the scene's children don't find two
        // of them.
        DestroyChildren();
        var player = new WorldManagers(config) { Battles = { Castle = castle, Level = 39, CastleWave = 39 } };
        scene = new BattleScene(new BattleSession(player, BoosterType.SuperProduction));
        ShowGame(scene);
        world = scene.Battle.World;
        // Filters belong to the world that made them, so they are renewed with each battle; old
        // ones would still look into the previous world.
        platforms = world.Filter<BattlePlatform>();
        buildings = world.Filter<Building>();
        commandants = world.Filter<Commandant>();
    }

    private Entity Platform(long id) => world.FindPlatform(platforms, id);
}
