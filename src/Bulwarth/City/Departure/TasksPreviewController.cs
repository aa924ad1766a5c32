/*
 * Shows the tasks of the next wave as a row of icons, with a remark beside them and a hint for the
 * icon that was tapped. Check throws away the old icons and builds new ones, so it has to be
 * called whenever the wave may have changed. Explain opens the hint, and Update makes the remark
 * invisible for as long as that hint is there.
 */
namespace Tarrowind.Bulwarth.City.UI.Controllers;

/// <summary>The scroll with the tasks of the coming wave. A tap on one explains it.</summary>
public sealed class TasksPreviewController : Widget, IUpdate
{
    private const float IconSize = 46, HintWidth = 190;

    private static readonly TextStyle note = new(11) { Color = Theme.FaintInk };

    private readonly TextLine title = new(Theme.Name) { MaxWidth = 240 };
    private readonly Row icons = new() { Spacing = 5 };
    private readonly Label remark = new() { Style = note, FlexibleWidth = 1, MinWidth = 0, MaxLines = 3, Shrinks = true };
    /// <summary>
    /// At most one hint exists at a time. The reference may outlive the tooltip, which is why
    /// Update also asks whether it is gone.
    /// </summary>
    private Tooltip? hint;

    public TasksPreviewController()
    {
        Size = new Vector2(290, 98);
        Children =
        [
            new Picture(Sprites.GetReady.Scroll),
            title.At(145, 77),
            new Row { Size = new Vector2(244, IconSize), Spacing = 10, Children = [icons, remark] }.At(145, 40),
        ];
    }

    /// <summary>
    /// Replaced by each Check; views taken from an earlier list have been destroyed by then.
    /// </summary>
    public IReadOnlyList<Clickable> TaskViews { get; private set; } = [];

    /// <summary>Shows the tasks of the next wave. Without any, the scroll is hidden.</summary>
    public void Check(IBattleSaveState saveState, GameConfiguration config)
    {
        // Turned into an array because the tasks are counted, made into icons and matched below,
        // and should be worked out only once.
        var tasks = WaveTask.AskedFor(config, saveState).ToArray();
        Active = tasks.Length > 0;
        // The hint points at an icon that is about to be destroyed, so it goes as well.
        hint?.Destroy();
        icons.DestroyChildren();
        TaskViews = [.. tasks.Select(task => icons.Add(Icon(task.Type, task.Amount)))];
        title.Text = Texts.SelectBoostersTasks.For(tasks.Length);
        // Three icons take 3 * 46 + 2 * 5 = 148 of the 244 units and leave 86 for the remark after
        // the gap of 10. Four take 199 and would leave only 35.
        remark.Active = tasks.Length < 4;
        // A single task is described in words at once, in the larger style; two or three get the
        // general warning instead.
        remark.Style = tasks.Length == 1 ? Theme.Name : note;
        remark.Text = tasks is [var only] ? TaskViewConfig.Description(only.Type, only.Amount) : Texts.TasksWarning;
    }

    /// <summary>Hides the remark while a hint is shown in its place.</summary>
    public void Update() => remark.Alpha = hint is { IsGone: false, Active: true } ? 0 : 1;

    /// <summary>
    /// The amount is written as seconds for a Tower task and as a plain number for others. It is
    /// hidden when it is zero or less.
    /// </summary>
    private Clickable Icon(TaskType type, long amount)
    {
        var view = new Clickable
        {
            Size = new Vector2(IconSize), Sound = Sounds.Tap,
            Children =
            [
                new Picture(Sprites.Kit.Well) { Anchor = Anchor.Fill },
                new Picture(TaskViewConfig.Sprite(type)) { Width = 42 },
                new TextLine(Theme.Bright(13), type == TaskType.Tower ? Texts.SecondsShort(amount) : $"{amount}")
                {
                    Anchor = Anchor.BottomRight, Position = new Vector2(-3, 0), Active = amount > 0,
                },
            ],
        };
        view.Clicked += () => Explain(view, TaskViewConfig.Description(type, amount));
        return view;
    }

    /// <summary>
    /// The hint starts 9 units to the right of the icon, at half its height: the point (55, 23) of
    /// the icon, taken to the screen and back into this widget, as the icon lies inside nested
    /// rows. The pivot at the middle of the left edge keeps the hint level with the icon.
    /// </summary>
    private void Explain(Widget view, Phrase description)
    {
        hint?.Destroy();
        hint = Add(new Tooltip(description)
        {
            Anchor = Anchor.BottomLeft with { Pivot = new Vector2(0, 0.5f) }, Width = HintWidth,
            Position = FromScreen(view.ToScreen(new Vector2(IconSize + 9, IconSize / 2))),
        });
        hint.Words.Style = Theme.Name with { Size = 11, Case = LetterCase.Upper };
        hint.Words.MaxWidth = HintWidth - 24;
        hint.PointLeft();
        hint.Appear();
    }
}
