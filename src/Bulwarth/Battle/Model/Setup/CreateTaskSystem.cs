/*
 * Gives every task its starting component on one shared entity. Without tasks there is no entity,
 * and the systems that filter for tasks stay idle.
 */
namespace Tarrowind.Bulwarth.Battle.Model.Systems.Tasks;

/// <summary>Puts the wave's tasks on a single entity.</summary>
public sealed class CreateTaskSystem(BattleWorld world, IReadOnlyList<WaveTask> asked) : ISystem
{
    public void Initialize()
    {
        if (asked.Count == 0)
            return;
        var entity = world.NewEntityWithId();
        world.Add<Components.Tasks.Task>(entity);
        foreach (var task in asked)
            task.Begin(world, entity);
    }
}
