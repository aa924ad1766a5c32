/*
 * Passes changes of BattlePaused on to the figures and hurricanes on the field, from Initialize
 * until Destroy ends the subscription.
 */
using Tarrowind.Bulwarth.Battle.View.Boosters;

namespace Tarrowind.Bulwarth.Battle.View;

/// <summary>Stops all figures and the hurricane while the battle is paused, also behind the last screens.</summary>
public sealed class FreezeFiguresSystem(BattleState state, BattleField field) : ISystem
{
    private IDisposable? pauses;

    /// <summary>
    /// The first value is skipped, so nothing is frozen or released before the second one arrives.
    /// </summary>
    public void Initialize() => pauses = state.BattlePaused.Skip(1).Subscribe(isPaused =>
    {
        Freeze(field.People, isPaused);
        Freeze(field.Enemies, isPaused);
        foreach (var hurricane in field.Shots.Children.OfType<Hurricane>())
            hurricane.IsFrozen = isPaused;
    });

    public void Destroy() => pauses?.Dispose();

    private static void Freeze(SceneObject ground, bool isFrozen)
    {
        // Reaches just the children present when the value changes.
        foreach (var view in ground.Children)
            if (view is BattleFigure figure)
                figure.IsFrozen = isFrozen;
    }
}
