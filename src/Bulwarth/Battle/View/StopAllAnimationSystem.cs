namespace Tarrowind.Bulwarth.Battle.View;

/// <summary>Something on the field that moves or sounds, but not while the battle is paused.</summary>
public interface IFreezable
{
    bool IsFrozen { set; }
}

/// <summary>Stops all figures, the hurricane and the work on the towers in a pause, also behind the last screens.</summary>
public sealed class StopAllAnimationSystem(BattleState state, BattleField field) : ISystem
{
    private IDisposable? pauses;

    public void Initialize() => pauses = state.BattlePaused.Skip(1).Subscribe(isPaused =>
    {
        foreach (var view in field.All<IFreezable>(inactiveToo: true))
            view.IsFrozen = isPaused;
    });

    public void Destroy() => pauses?.Dispose();
}
