/*
 * Compares on each run whether an entity should have a hint with whether it has one, and acts only
 * on a difference. A hint is a ShowHint on the entity plus a timer entity of its own, and the two
 * are created and removed together.
 */
namespace Tarrowind.Bulwarth.Battle.Model.Systems.Units;

/// <summary>
/// Makes the views point out idle barracks at once, and an idle hospital or defender after two seconds.
/// </summary>
public sealed class HintSystem(BattleWorld world) : ISystem
{
    private const float IdleSeconds = 2;

    private readonly Filter barracks = world.Filter<Barracks>(), hospitals = world.Filter<Hospital>();
    private readonly Filter units = world.Filter<WallUnit>(), platforms = world.Filter<BattlePlatform>();

    public void Run()
    {
        foreach (var building in barracks)
        {
            // Counts all defenders, stationed or not, against all platforms, so the hint still
            // appears when the numbers are equal.
            var isIdle = !world.Has<PerformsAction>(building) && !world.Has<Blocked>(building) && units.Count <= platforms.Count;
            Hint(building, isIdle, 0);
        }

        foreach (var building in hospitals)
            Hint(building, !world.Has<PerformsAction>(building) && !world.Has<ProducedItem>(building), IdleSeconds);
        foreach (var unit in units)
            Hint(unit, !world.Has<AssignedToPlatform>(unit) && !world.Has<MovesToPosition>(unit), IdleSeconds);
    }

    private void Hint(Entity entity, bool isWanted, float seconds)
    {
        // Nothing has changed, so a timer that is already running isn't started again.
        if (isWanted == world.Has<ShowHint>(entity))
            return;
        if (!isWanted)
        {
            EndHint(entity);
            return;
        }

        // Without a delay the timer is born finished, so that the reminder is due at once.
        var timer = world.NewEntityWithId();
        if (seconds > 0)
            world.StartAction(timer, seconds);
        else
            world.Set(timer, new PerformsAction { finished = true });
        world.Set(entity, new ShowHint { timer = timer });
    }

    private void EndHint(Entity entity)
    {
        // ShowHint holds the reference to the timer, so it must be read before it is deleted.
        var timer = world.Get<ShowHint>(entity).timer;
        world.EndAction(timer);
        world.Destroy(timer);
        world.Del<ShowHint>(entity);
    }
}
