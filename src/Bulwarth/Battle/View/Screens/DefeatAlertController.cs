namespace Tarrowind.Bulwarth.Battle.UI.Controllers;

/// <summary>The wall has fallen, or a task has failed.</summary>
public sealed class DefeatAlertController : EndBattleAlertController
{
    private readonly Column failedTasks;

    public DefeatAlertController(BattleSession battle) : base(
        battle, Texts.BattleDefeatTitle, Sprites.Kit.RibbonGreyLarge, default,
        Phrase.Words("{0} {1}", Texts.BattlePauseWave, battle.Save.CastleWave + 1))
    {
        failedTasks = new Column
        {
            Spacing = 2,
            Children = [.. battle.State.failedTasks.Select(task => FailedTask(task.Key, task.Value))],
            Active = battle.State.failedTasks.Count > 0,
        };
        Heading.Add(failedTasks);
    }

    public override ScreenType Type => ScreenType.Defeat;

    public override void Show()
    {
        base.Show();
        Stage.Sound.Play(Sounds.Defeat);
    }

    protected override void Continue()
    {
        failedTasks.Active = false;
        base.Continue();
    }

    private static Row FailedTask(TaskType task, int amount) => new()
    {
        Spacing = 6,
        Children =
        [
            new Picture(TaskViewConfig.Sprite(task)) { Width = 26 },
            new Label(TaskViewConfig.Description(task, amount)) { Style = Theme.Name with { Color = Theme.Fault } },
            new Picture(Sprites.Icons.Cross) { Width = 18 },
        ],
    };
}
