/*
 * Copies each platform's components into its TowerController and TowerSigns on every run. Nothing
 * is remembered here; the controller itself ignores an unchanged state.
 */
namespace Tarrowind.Bulwarth.Battle.View.Towers;

/// <summary>Shows the state of each tower, and what it needs from the player.</summary>
public sealed class UpdateTowerViewSystem(BattleWorld world) : ISystem
{
    private readonly Filter platforms = world.Filter<TowerView>(), defeat = world.Filter<BattleDefeated>();
    private readonly Filter selected = world.Filter<WallUnit>().With<Selected>();

    public void Run()
    {
        foreach (var platform in platforms)
        {
            var tower = world.Get<TowerView>(platform).controller;
            var signs = world.Get<TowerView>(platform).signs;
            var burns = world.Has<Fire>(platform);
            tower.State = StateOf(platform);
            tower.Burns = burns;
            tower.TakesTaps = !world.Has<Queued>(platform);

            // After a defeat the towers ask for nothing.
            var isLost = !defeat.IsEmpty;
            // The pattern covers both states, so isLost hides the ring for either. It reads
            // tower.State, which must be set first.
            signs.Repair.Active = !isLost && tower.State is TowerState.Ruin or TowerState.Healing;
            signs.WantsWater = !isLost && burns;
            // With 0.75 of the work left the bar shows 0.25; 0 hides it.
            signs.Quenching.Part = !isLost && world.Has<PutsOnFire>(platform) ? 1 - world.PartLeft(platform) : 0;
            signs.Marked = world.Has<Marked>(platform);
            signs.IsMadeForHim = world.IsMadeFor(platform, selected.First);
            signs.Flagged = world.Has<Flagged>(platform);
        }
    }

    /// <summary>
    /// The first match wins: a burning ruin counts as Ruin, and its flames come from Burns alone.
    /// </summary>
    private TowerState StateOf(Entity platform) =>
        world.Has<Deferred>(platform) ? TowerState.Site
        : world.Has<PreparesDestroy>(platform) ? TowerState.Trembling
        : world.Has<Destroying>(platform) ? world.Has<Heal>(platform) ? TowerState.Healing : TowerState.Ruin
        : world.Has<Fire>(platform) ? TowerState.Burning
        : TowerState.Standing;
}
