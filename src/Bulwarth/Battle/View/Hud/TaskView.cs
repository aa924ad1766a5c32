namespace Tarrowind.Bulwarth.Battle.UI.Views;

/// <summary>One task of the wave, and how the player gets on with it.</summary>
public sealed class TaskView : ButtonView
{
    private readonly long amount;
    private readonly Picture icon, completed;
    private readonly TextLine message;
    private long shown = -1;

    /// <param name="amount">What is asked for, or allowed; 0 for a rule that must only be kept.</param>
    public TaskView(TaskType type, long amount) : base(Sprites.Battle.Hud.Row)
    {
        (TaskType, this.amount) = (type, amount);
        Face.Width = amount > 0 ? 104 : 42;
        icon = Face.Add(new Picture(TaskViewConfig.Sprite(type))
        {
            Anchor = amount > 0 ? Anchor.Left.Astride : Anchor.Center, Position = new Vector2(amount > 0 ? 18 : 0, 1), Width = 26,
        });
        message = Face.Add(new TextLine(Theme.Name with { Size = 13.5f })
        {
            Anchor = Anchor.Left, Position = new Vector2(34, 0.5f), Width = 46, Active = amount > 0,
        });
        completed = Face.Add(new Picture(Sprites.Battle.Hud.Tick)
        {
            Anchor = Anchor.Right.Astride, Position = new Vector2(-14, 0.5f), Active = false,
        });
    }

    public TaskType TaskType { get; }

    /// <param name="count">What is done, or used up.</param>
    public void Show(long count)
    {
        if (count == shown)
            return;
        var isNews = shown >= 0;
        shown = count;
        var left = Math.Max(0, amount - count);
        message.Text = TaskType switch
        {
            TaskType.TakeCoins or TaskType.TakeTrophy => $"{count}/{amount}",
            TaskType.Tower => Texts.SecondsShort(left),
            _ => left.ToString(),
        };
        completed.Active = amount > 0 && left == 0 && TaskType is TaskType.TakeCoins or TaskType.TakeTrophy or TaskType.NoDelay;
        if (!isNews)
            return;
        icon.KillTweens();
        icon.Scale = new Vector2(1.5f);
        icon.ScaleTo(1, 0.4f).With(Ease.OutBack);
    }
}
