namespace Tarrowind.Bulwarth.Battle.View.Signs;

/// <summary>Reminds the player of idle barracks, an idle hospital, and defenders who wait to be sent to a tower.</summary>
public sealed class HintAnimationViewSystem(BattleWorld world) : ISystem
{
    private const float Interval = 2;

    private readonly Filter barracks = world.Filter<BuildingView>().With<Barracks>();
    private readonly Filter hospitals = world.Filter<BuildingView>().With<Hospital>().With<ShowHint>();
    private readonly Filter idlers = world.Filter<WallUnitView>().With<ShowHint>();
    private readonly Filter defenders = world.Filter<WallUnit>(), platforms = world.Filter<BattlePlatform>().Without<Deferred>();
    private readonly Filter decided = world.Filter<BattleFinish>();

    public void Run()
    {
        foreach (var building in barracks)
        {
            var house = world.Get<BuildingView>(building).controller;
            // No hint once the battle is decided, or while a defender stands in the door: he has to be sent away first.
            if (!world.TryGet<ShowHint>(building, out var hint) || world.Has<SpawnPositionTaken>(building) || !decided.IsEmpty)
                house.Highlight = false;
            else if (world.HasFinishedAction(hint.timer))
                Blink(house, hint.timer);
        }

        foreach (var building in hospitals)
            if (IsDue(building))
                world.Get<BuildingView>(building).controller.Jump();
        foreach (var defender in idlers)
            if (IsDue(defender))
                world.Get<WallUnitView>(defender).controller.Remind();
    }

    /// <summary>Toggles the light on the barracks, as long as a platform is unmanned.</summary>
    private void Blink(BuildingController house, Entity timer)
    {
        house.Highlight = !house.Highlight && defenders.Count < platforms.Count;
        world.StartAction(timer, Interval);
    }

    private bool IsDue(Entity idler)
    {
        var timer = world.Get<ShowHint>(idler).timer;
        if (!world.HasFinishedAction(timer))
            return false;
        world.StartAction(timer, Interval);
        return true;
    }
}
