/*
 * Lists the wave's tasks as cards in a panel, with a warning below them and a button that only
 * hides the screen.
 */
namespace Tarrowind.Bulwarth.Battle.UI.Controllers.Screens;

/// <summary>Explains what the wave asks for.</summary>
public sealed class TaskScreen : Screen
{
    /// <summary>
    /// The cards are made here once, so later changes to the list don't show.
    /// </summary>
    public TaskScreen(IReadOnlyList<WaveTask> tasks)
    {
        // An empty list gets the plural title too.
        Content = new Panel(tasks.Count == 1 ? Texts.TasksTitleSingle : Texts.TasksTitle)
        {
            Width = 380, Spacing = 4, Padding = new Insets(26, 40, 26, 46), ExpandWidth = true,
            Children =
            [
                .. tasks.Select(static task => new TaskCard(task)),
                new TextLine(Theme.Text, Texts.TasksWarning) { Align = Align.Center },
                new Button(Texts.BattleTasksClose, Hide)
                {
                    Floating = true, Anchor = Anchor.Bottom.Astride, Height = Theme.LargeButton,
                },
            ],
        };
    }

    public override ScreenType Type => ScreenType.Task;
}
