namespace Tarrowind.Bulwarth.Battle.View;

/// <summary>Something on the field whose movement or sound stops while the battle is paused.</summary>
public interface IFreezable
{
    bool IsFrozen { set; }
}

/// <summary>Stops figures, the hurricane, repairs and the sound of fires during a pause, even behind the result pages.</summary>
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
