namespace Tarrowind.Bulwarth.Battle.View.Defenders;

/// <summary>Keeps defenders of one kind from shooting in step, by slowing one of them until they're apart.</summary>
public sealed class UnitUnsynchronizeAttackAnimationViewSystem(BattleWorld world) : ISystem
{
    /// <summary>The largest gap to keep between two shots, in seconds, and the speed factor of a slowed defender.</summary>
    private const float Delta = 0.3f, DeltaUnsync = 0.5f;

    private readonly Filter attackers = world.Filter<WallUnitView>().With<CanAttack>().With<Target>();

    public void Run()
    {
        foreach (var unit in attackers)
        {
            var view = world.Get<WallUnitView>(unit).controller;
            if (view.Figure.Track is { Name: "attack" } track && IsInStep(unit, track))
                view.Speed *= DeltaUnsync;
        }
    }

    /// <summary>Whether he's in step with an earlier defender of his kind. With more attackers, a smaller gap will do.</summary>
    private bool IsInStep(Entity unit, Track track)
    {
        var type = world.Get<UnitType>(unit).type;
        var gap = MathF.Min(Delta, track.Duration / (attackers.Count + 1));
        foreach (var other in attackers)
        {
            if (other == unit)
                return false;
            if (world.Get<UnitType>(other).type == type
                && world.Get<WallUnitView>(other).controller.Figure.Track is { Name: "attack" } first
                && MathF.Abs(MathF.IEEERemainder(track.ClipTime - first.ClipTime, track.Duration)) < gap)
                return true;
        }

        return false;
    }
}
