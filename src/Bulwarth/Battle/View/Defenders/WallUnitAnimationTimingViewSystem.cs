namespace Tarrowind.Bulwarth.Battle.View.Defenders;

/// <summary>Slows defenders with a yellow or red request. They also shoot less, since the animation releases the shots.</summary>
public sealed class WallUnitAnimationTimingViewSystem(BattleWorld world) : ISystem
{
    public const float AnimationSpeedLowerBound = 0.35f, AnimationSpeedUpperBound = 0.7f;

    private readonly Filter units = world.Filter<WallUnitView>();

    public void Run()
    {
        foreach (var unit in units)
            world.Get<WallUnitView>(unit).controller.Speed = SpeedOf(unit);
    }

    private float SpeedOf(Entity unit) =>
        !world.HasOpenRequest(unit) || !world.IsBusy(unit) ? 1 : world.PatienceOf(unit).Color switch
        {
            PatienceColor.Green => 1,
            PatienceColor.Yellow => AnimationSpeedUpperBound,
            _ => AnimationSpeedLowerBound,
        };
}
