namespace Tarrowind.Bulwarth.Battle.UI.Controllers.Screens;

/// <summary>Explains what the wave asks for.</summary>
public sealed class TaskScreen : Screen
{
    private static readonly TextStyle taskStyle = Theme.Name with { Case = LetterCase.Capitals };

    public TaskScreen(IReadOnlyList<WaveTask> tasks)
    {
        Content = new Panel(tasks.Count == 1 ? Texts.TasksTitleSingle : Texts.TasksTitle)
        {
            Width = 380, Spacing = 4, Padding = new Borders(26, 40, 26, 46), ExpandWidth = true,
            Children =
            [
                .. tasks.Select(task => new Row
                {
                    Background = Sprites.Kit.Card, MinHeight = 42, Spacing = 10, Padding = new Borders(10, 2, 12, 5),
                    Children =
                    [
                        new Picture(TaskViewConfig.Sprite(task.Type)) { Width = 32 },
                        new Label(TaskViewConfig.Description(task.Type, task.Amount)) { Style = taskStyle, FlexibleWidth = 1 },
                    ],
                }),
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
