namespace Tarrowind.Bulwarth.Battle.View.Towers;

/// <summary>Places the towers on the wall.</summary>
public sealed class CreateTowerViewSystem(BattleWorld world, BattleField field) : ISystem
{
    /// <summary>Where the queue number goes: right of the sign, as the defender's face is on its left.</summary>
    private static readonly Vector2 numberPlace = TowerSigns.Request + new Vector2(23, 1);

    private readonly Filter platforms = world.Filter<BattlePlatform>(), free = world.FreePlatforms();
    private readonly DefenderWithoutTower defender = new(world);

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
            world.Set(platform, new SequenceIndicatorView
            {
                view = field.Badges.Add(new SequenceIndicator(world, platform) { Position = signs.Position + numberPlace }),
            });
            world.Set(platform, new ActionProgressView { view = signs.Repair });

            void Tap()
            {
                if (world.Has<Deferred>(platform))
                {
                    world.Get<TowerView>(platform).signs.TellWhenBuilt();
                    return;
                }

                // Already in the commandant's queue.
                if (world.Has<Queued>(platform))
                    return;
                var isForDefender = defender.TakesTap && free.Contains(platform);
                if (isForDefender)
                    defender.Tap();
                // While several defenders wait, the first tap selects one and marks the towers where he can go.
                if (!isForDefender || defender.IsAlone)
                    world.Add<Clicked>(platform);
                world.Get<TowerView>(platform).controller.Jump();
            }
        }
    }
}
