using Tarrowind.Bulwarth.Battle.View.Boosters;

namespace Tarrowind.Bulwarth.Battle.View;

/// <summary>
/// Stops all figures and the hurricane while the battle is paused. Once it is decided they go on, behind the last screens.
/// </summary>
public sealed class FreezeFiguresSystem(BattleWorld world, BattleState state, BattleField field) : ISystem
{
    private readonly Filter decided = world.Filter<BattleFinish>();
    private IDisposable? pauses;

    public void Initialize() => pauses = state.BattlePaused.Skip(1).Subscribe(isPaused =>
    {
        var isFrozen = isPaused && decided.IsEmpty;
        Freeze(field.People, isFrozen);
        Freeze(field.Enemies, isFrozen);
        foreach (var hurricane in field.Shots.Children.OfType<Hurricane>())
            hurricane.IsFrozen = isFrozen;
    });

    public void Destroy() => pauses?.Dispose();

    private static void Freeze(SceneObject ground, bool isFrozen)
    {
        foreach (var view in ground.Children)
            if (view is BattleFigure figure)
                figure.IsFrozen = isFrozen;
    }
}
