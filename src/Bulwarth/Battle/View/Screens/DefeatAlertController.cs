namespace Tarrowind.Bulwarth.Battle.UI.Controllers;

/// <summary>Shows why the wave is lost and what that has cost, then the small reward.</summary>
public sealed class DefeatAlertController : EndBattleAlertController
{
    /// <summary>Up to this many losses fit on one line. More take two lines, which is all that the screen has room for.</summary>
    private const int MostInOneLine = 2;

    private static readonly TextStyle bad = Theme.Name with { Color = Theme.Fault };

    private readonly Row losses;

    public DefeatAlertController(BattleSession battle) : base(
        battle, Texts.BattleDefeatTitle, Sprites.Kit.RibbonGreyLarge, Sprites.Kit.CrestBroken,
        Texts.BattleDefeatSubtitle(battle.WaveInCastle))
    {
        var state = battle.State;
        List<Widget> rows = state.isWallBroken ? [Loss(Sprites.Icons.Wall, Texts.BattleDefeatWall)] : [];
        rows.AddRange(state.failedTasks.Select(FailedTask));
        rows.Add(state.hasCostLife
            ? Loss(Sprites.Icons.HeartBroken, Texts.BattleDefeatLife)
            : Loss(Sprites.Icons.Heart, Texts.BattleDefeatNoLife, Theme.Name));
        var lines = rows.Count > MostInOneLine ? 2 : 1;
        losses = Heading.Add(new Row
        {
            Background = Sprites.Kit.Card, Padding = new Insets(14, 5, 18, 9), Spacing = 16, Align = Align.Top,
            Children = [.. rows.Chunk(lines).Select(static some => new Column { Align = Align.Left, Children = some })],
        });
        Heading.Add(new TextLine(Theme.Text, Texts.BattleDefeatConsolation));
        Heading.Spacing = 4;
        // Two lines of losses leave no room for the crest.
        Crest.Active = lines == 1;
    }

    public override ScreenType Type => ScreenType.Defeat;

    public override void Show()
    {
        base.Show();
        Stage.Sound.Play(Sounds.Defeat);
    }

    protected override void ShowBonus()
    {
        base.ShowBonus();
        losses.Active = false;
        Crest.Active = true;
    }

    private static Row FailedTask(KeyValuePair<TaskType, int> task) => Loss(
        TaskViewConfig.Sprite(task.Key),
        Texts.BattleDefeatTask(TaskViewConfig.Description(task.Key, task.Value)));

    private static Row Loss(SpriteId picture, Phrase text, TextStyle? style = null) => new()
    {
        Spacing = 8, MinHeight = 22,
        Children = [new Picture(picture) { Width = 22 }, new Label(text) { Style = style ?? bad, MaxWidth = 260 }],
    };
}
