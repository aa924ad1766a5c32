namespace Tarrowind.Bulwarth.Battle.View.Hud;

/// <summary>Explains the tasks of a wave when it begins, and shows the player's progress.</summary>
public sealed class UpdateTasksViewSystem(BattleWorld world, IReadOnlyList<TaskView> rows, BattleScreenSystem screens) : ISystem
{
    private readonly Filter tasks = world.Filter<Model.Components.Tasks.Task>();
    private readonly Filter failed = world.Filter<Model.Components.Tasks.TaskFailed>();
    private bool explained, hasFailed;

    public void Run()
    {
        // A failed task loses the wave, so later progress doesn't count.
        if (hasFailed)
            return;

        foreach (var task in tasks)
            for (var i = 0; i < rows.Count; i++)
                rows[i].Show(rows[i].Task.Progress(world, task).Count);

        if (!failed.IsEmpty)
        {
            hasFailed = true;
            screens.Stage.Sound.Play(Sounds.TaskFailed);
        }

        if (explained || tasks.IsEmpty)
            return;
        explained = true;
        screens.ShowTaskScreen();
    }
}
