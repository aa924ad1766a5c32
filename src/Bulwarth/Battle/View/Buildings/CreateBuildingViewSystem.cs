/*
 * Builds the yard once, in Initialize. Locked buildings only get a picture with a notice; the
 * others get a house, signs and a sequence indicator, stored in components through which other
 * view systems find them. House and signs share one Tap, which passes the player's wish to the
 * rules as a component or to a waiting defender.
 */
namespace Tarrowind.Bulwarth.Battle.View.Buildings;

/// <summary>Places the buildings in the yard, locked ones included.</summary>
public sealed class CreateBuildingViewSystem(BattleWorld world, GameConfiguration config, BattleField field) : ISystem
{
    private readonly Filter buildings = world.Filter<Building>(), locked = world.Filter<Locked>();
    private readonly DefenderWithoutTower defender = new(world);

    public void Initialize()
    {
        foreach (var building in locked)
        {
            var (type, place) = SiteOf(building);
            field.Buildings.Add(new LockedBuilding(field, type, place, world.Get<Locked>(building).untilWave));
        }

        foreach (var building in buildings)
        {
            var (type, place) = SiteOf(building);
            var house = field.Buildings.Add(new BuildingController(field.Look, type, Tap) { Position = place });
            var door = world.Get<EntrancePosition>(building).position;
            // The doorstep is relative to the house and never above its position: a door 12 units
            // lower gives -12, a higher one 0.
            var signs = field.Signs.Add(new BuildingSigns(house, MathF.Min(0, door.Y - place.Y), Tap) { Position = place });
            world.Set(building, new BuildingView { controller = house, signs = signs });
            world.Set(building, new SequenceIndicatorView
            {
                view = field.Badges.Add(new SequenceIndicator(world, building) { Position = place + new Vector2(-28, 48) }),
            });
            // The bar belongs to the signs; this only lets it be found as the building's progress
            // view.
            world.Set(building, new ActionProgressView { view = signs.Work });

            void Tap()
            {
                // Already in the commandant's queue.
                if (world.Has<Queued>(building))
                    return;
                // While the spawn position is taken, a defender that takes the tap goes before the
                // building's own click.
                if (defender.TakesTap && world.Has<SpawnPositionTaken>(building))
                    defender.Tap();
                else
                    world.Add<Clicked>(building);
                // Looks the house up when tapped, because the variable isn't assigned yet when Tap
                // is passed to the constructor.
                world.Get<BuildingView>(building).controller.Jump();
            }
        }
    }

    private (BuildingType Type, Vector2 Place) SiteOf(Entity building)
    {
        // The place id serves both as building type and as index into the configured buildings.
        // Castle ids start at 1, so castle 2 reads coordinates[1].
        var type = (BuildingType)world.Get<Placement>(building).placeId;
        var site = config.collections.buildings[(int)type].coordinates[world.Get<Castle>(building).id - 1];
        return (type, new Vector2(site.posX, site.posY));
    }
}
