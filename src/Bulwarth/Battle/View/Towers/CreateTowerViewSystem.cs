using System.Numerics;
using Tarrowind.Bulwarth.Battle.Model;
using Tarrowind.Bulwarth.Battle.Model.Components;
using Tarrowind.Bulwarth.Battle.Model.Components.Sequencing;
using Tarrowind.Bulwarth.Battle.Model.Components.Units;
using Tarrowind.Bulwarth.Battle.View.Components;
using Tarrowind.Bulwarth.Battle.View.Signs;
using Tarrowind.Engine.Entities;

namespace Tarrowind.Bulwarth.Battle.View.Towers;

/// <summary>Puts the towers on the wall.</summary>
public sealed class CreateTowerViewSystem(BattleWorld world, BattleField field) : ISystem
{
    private readonly Filter platforms = world.Filter<BattlePlatform>(), selected = world.Filter<WallUnit>().With<Selected>();
    private readonly Filter waiting = world.Filter<WallUnit>().Without<AssignedToPlatform>().Without<MovesToPosition>();

    public void Initialize()
    {
        foreach (var platform in platforms)
        {
            var place = world.Get<BattlePlatform>(platform).unitPosition;
            var kind = world.TryGet<SpecialPlatform>(platform, out var special) ? special.unitType : WallUnitType.None;
            world.TryGet<Deferred>(platform, out var site);
            var tower = field.Towers.Add(new TowerController(field.Look, kind, Tap)
            {
                Position = new Vector2(place.X, place.Y + 4),
            });
            var signs = field.Signs.Add(new TowerSigns(site.builtFrom, Tap) { Position = new Vector2(place.X, place.Y) });
            world.Set(platform, new TowerView { controller = tower, signs = signs });
            world.Set(platform, new SequenceIndicatorView { view = field.Badges.Add(new SequenceIndicator(world, platform)) });
            world.Set(platform, new ActionProgressView { view = signs.Repair });

            void Tap()
            {
                if (world.Has<Deferred>(platform))
                {
                    world.Get<TowerView>(platform).signs.TellWhenBuilt();
                    return;
                }

                // In the queue it gets taps of its own.
                if (world.Has<Queued>(platform))
                    return;
                world.Add<Clicked>(IsOffered(platform) ? waiting.First : platform);
                world.Get<TowerView>(platform).controller.Jump();
            }
        }
    }

    /// <summary>Whoever taps a free tower first means the defender who waits. He shows where he can go.</summary>
    private bool IsOffered(Entity platform) => selected.IsEmpty && !waiting.IsEmpty && !world.Has<HasAssignedUnit>(platform)
        && !world.Has<Destroying>(platform) && !world.Has<Fire>(platform);
}
