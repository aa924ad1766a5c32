/*
 * Shows a task as an icon, with a number beside it if the task has an amount, and a tick once a
 * goal is reached. The constructor fixes the layout from the task, and Show then takes each new
 * count and ignores repeats.
 */
namespace Tarrowind.Bulwarth.Battle.UI.Views;

/// <summary>One task of the wave, with the player's progress.</summary>
public sealed class TaskView : ButtonView
{
    private readonly Picture icon, completed;
    private readonly TextLine message;
    /// <summary>
    /// Starts at -1 so that a first count of 0 still fills in the text. It also marks that call as
    /// no news, so the icon doesn't pop.
    /// </summary>
    private long shown = -1;

    public TaskView(WaveTask task) : base(Sprites.Battle.Hud.Row)
    {
        Task = task;
        var isCounted = task.Amount > 0;
        Face.Width = isCounted ? 104 : 42;
        icon = Face.Add(new Picture(TaskViewConfig.Sprite(task.Type))
        {
            Anchor = isCounted ? Anchor.Left.Astride : Anchor.Center, Position = new Vector2(isCounted ? 18 : 0, 1), Width = 26,
        });
        message = Face.Add(new TextLine(Theme.Name with { Size = 13.5f })
        {
            Anchor = Anchor.Left, Position = new Vector2(34, 0.5f), Width = 46, Active = isCounted,
        });
        completed = Face.Add(new Picture(Sprites.Battle.Hud.Tick)
        {
            Anchor = Anchor.Right.Astride, Position = new Vector2(-14, 0.5f), Active = false,
        });
    }

    public WaveTask Task { get; }

    /// <param name="count">How much is done or used up.</param>
    public void Show(long count)
    {
        if (count == shown)
            return;
        var isNews = shown >= 0;
        shown = count;
        var left = Math.Max(0, Task.Amount - count);
        message.Text = Task.Type switch
        {
            TaskType.TakeCoins or TaskType.TakeTrophy => $"{count}/{Task.Amount}",
            TaskType.Tower => Texts.SecondsShort(left),
            _ => left.ToString(),
        };
        // Only goals get a tick. For a limit such as MaxRed, nothing left means that the allowance
        // is used up. With an amount of 5, a count of 3 leaves 2, so there is no tick yet.
        var isDone = left == 0 && Task.Type is TaskType.TakeCoins or TaskType.TakeTrophy or TaskType.NoDelay;
        if (isDone && !completed.Active)
            Stage.Sound.Play(Sounds.TaskDone);
        completed.Active = isDone;
        if (!isNews)
            return;
        icon.KillTweens();
        icon.Scale = new Vector2(1.5f);
        icon.ScaleTo(1, 0.4f).With(Ease.OutBack);
    }
}
