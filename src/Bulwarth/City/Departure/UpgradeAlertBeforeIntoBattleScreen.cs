using Tarrowind.Bulwarth.City.Model;

namespace Tarrowind.Bulwarth.City.UI.Controllers.Screens;

/// <summary>Reminds the player on the way into battle that there are upgrades they can pay.</summary>
public sealed class UpgradeAlertBeforeIntoBattleScreen : Screen
{
    private readonly WorldManagers world;
    private readonly IBattleLauncher launcher;
    private readonly Widget town = new() { Anchor = Anchor.Fill };

    public UpgradeAlertBeforeIntoBattleScreen(WorldManagers world, IBattleLauncher launcher)
    {
        (this.world, this.launcher) = (world, launcher);
        var size = new Vector2(164, 48);
        Content = new Panel(Texts.PromptTitle)
        {
            OnClose = Hide, Width = 400, Spacing = 8, Padding = new Borders(24, 30, 24, 24),
            Children =
            [
                new Showcase(new Vector2(340, 104), Tile.Blue, town),
                new Label(Texts.PromptDesc) { Style = Theme.Name, Align = Align.Center, MaxWidth = 340 },
                new Row
                {
                    Spacing = Theme.WideGap,
                    Children =
                    [
                        new Button(Texts.PromptYes, YesClick)
                        {
                            Look = ButtonLook.Neutral, Icon = Sprites.Icons.Swords, Size = size,
                        },
                        new Button(Texts.PromptNo, NoClick) { Icon = Sprites.Icons.Hammer, Size = size },
                    ],
                },
            ],
        };
    }

    public override ScreenType Type => ScreenType.AlertBeforeIntoBattle;

    /// <summary>The battle that the player was about to begin.</summary>
    public BattleSceneLoadParameters Parameters { get; set; } = new();

    public override void Show()
    {
        town.DestroyChildren();
        town.Add(Buildings(new TownLook(world.Battles.Castle)));
        base.Show();
    }

    public void YesClick() => launcher.StartBattle(Parameters);

    public void NoClick() => Hide();

    private static Widget Buildings(TownLook look) => new()
    {
        Anchor = Anchor.Fill,
        Children =
        [
            new Pill(look.Below, radius: 7) { Anchor = Anchor.FillBottom, SizeDelta = new Vector2(0, 24) },
            look.Build(look.Barracks, -108, -40, 0.66f),
            look.Build(look.TownHall, 0, -40, 0.58f),
            look.Build(look.Gate, 108, -40, 0.66f),
            Arrow(-72, 22, 0),
            Arrow(36, 28, 0.33f),
            Arrow(146, 24, 0.66f),
        ],
    };

    private static Picture Arrow(float x, float y, float phase) =>
        new(Sprites.Icons.ArrowUp) { Width = 30, Position = new Vector2(x, y), Components = [new Hovering(4, phase)] };
}
