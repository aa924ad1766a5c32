/*
 * Sets two independent marks on each platform, every tick anew from the current state. Nothing has
 * to clear them when a selection ends or a walk is over, because a condition that no longer holds
 * removes its mark here.
 */
namespace Tarrowind.Bulwarth.Battle.Model.Systems.Units;

/// <summary>Marks platforms to which the selected defender could go, and flags those to which a defender is walking.</summary>
public sealed class UnitMarkerSystem(BattleWorld world) : ISystem
{
    private readonly Filter selected = world.Filter<WallUnit>().With<Selected>();
    private readonly Filter walking = world.Filter<WallUnit>().With<AssignedToPlatform>().With<MovesToPosition>();
    private readonly Filter platforms = world.Filter<BattlePlatform>(), free = world.FreePlatforms();

    public void Run()
    {
        foreach (var platform in platforms)
        {
            Switch<Marked>(platform, !selected.IsEmpty && free.Contains(platform));
            // Only walking defenders are searched, so the flag goes when the defender arrives and
            // loses MovesToPosition.
            var whoComes = world.FindUnit(walking, world.Get<BattlePlatform>(platform).platformId);
            Switch<Flagged>(platform, whoComes != Entity.None);
        }
    }

    private void Switch<T>(Entity platform, bool on) where T : struct
    {
        if (on)
            world.Add<T>(platform);
        else
            world.Del<T>(platform);
    }
}
