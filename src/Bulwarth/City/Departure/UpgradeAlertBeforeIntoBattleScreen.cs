using Tarrowind.Bulwarth.City.Model;

namespace Tarrowind.Bulwarth.City.UI.Controllers.Screens;

/// <summary>Reminds the player on the way into battle that there are upgrades they can pay.</summary>
public sealed class UpgradeAlertBeforeIntoBattleScreen : Screen
{
    /// <summary>Between two buildings.</summary>
    private const float Distance = 84;

    private readonly WorldManagers world;
    private readonly IBattleLauncher launcher;
    private readonly Widget town = new() { Anchor = Anchor.Fill };

    public UpgradeAlertBeforeIntoBattleScreen(WorldManagers world, IBattleLauncher launcher)
    {
        (this.world, this.launcher) = (world, launcher);
        var size = new Vector2(164, 48);
        Content = new Panel(Texts.PromptTitle)
        {
            OnClose = Hide, Width = 400, Spacing = 8, Padding = new Insets(24, 30, 24, 24),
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

    /// <summary>The buildings that have these upgrades.</summary>
    public IReadOnlyList<BuildingWithCounter> Upgradable { get; set; } = [];

    public override void Show()
    {
        town.DestroyChildren();
        var look = new TownLook(world.Battles.Castle);
        town.Add(new Pill(look.Around.Below, radius: 7) { Anchor = Anchor.FillBottom, SizeDelta = new Vector2(0, 24) });
        for (var i = 0; i < Upgradable.Count; i++)
        {
            var x = (i - (Upgradable.Count - 1) / 2f) * Distance;
            town.Add(new Picture(Sprites.Icons.ArrowUp)
            {
                Width = 30, Position = new Vector2(x + 30, 24), Components = [new Hovering(4, i / 4f)],
            });
            town.Add(look.Build(Upgradable[i].SpriteIn(look), x, -40, 0.54f));
        }

        base.Show();
    }

    public void YesClick() => launcher.StartBattle(Parameters);

    /// <summary>Leads to what can be upgraded.</summary>
    public void NoClick()
    {
        Hide();
        Upgradable[0].Door.Click();
    }
}
