/*
 * Asks the player, before a battle starts, whether to fight now or to upgrade a building first.
 * The caller sets Parameters and Upgradable, then Show draws the town strip from them. YesClick
 * hands Parameters to the launcher, while NoClick closes the screen and clicks the door of the
 * first building in the list.
 */
using Tarrowind.Bulwarth.City.Model;

namespace Tarrowind.Bulwarth.City.UI.Controllers.Screens;

/// <summary>Reminds the player on the way into battle that there are upgrades they can afford.</summary>
public sealed class UpgradeAlertBeforeIntoBattleScreen : Screen
{
    /// <summary>Distance between two buildings, in units.</summary>
    private const float Distance = 82;

    private readonly WorldManagers world;
    private readonly IBattleLauncher launcher;
    private readonly Widget town = new() { Size = new Vector2(340, 104) };

    public UpgradeAlertBeforeIntoBattleScreen(WorldManagers world, IBattleLauncher launcher)
    {
        this.world = world;
        this.launcher = launcher;
        var size = new Vector2(164, 48);
        Content = new Panel(Texts.PromptTitle)
        {
            OnClose = Hide, Width = 400, Spacing = 8, Padding = new Insets(24, 30, 24, 24),
            Children =
            [
                town,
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

    /// <summary>The buildings with an affordable upgrade.</summary>
    public IReadOnlyList<BuildingWithCounter> Upgradable { get; set; } = [];

    public override void Show()
    {
        // The constructor makes the town widget once and Show fills it, so pictures from an
        // earlier showing must go first or they would pile up under the new ones.
        town.DestroyChildren();
        var look = new TownLook(world.Battles.Castle);
        town.Add(new Landscape(look.GateView) { Anchor = Anchor.Fill, Lift = 0.2f });
        for (var i = 0; i < Upgradable.Count; i++)
        {
            // Centres the row on 0: three buildings stand at -82, 0 and 82, two at -41 and 41.
            // Dividing by 2f matters, because whole-number division would put two buildings at 0
            // and 82.
            var x = (i - (Upgradable.Count - 1) / 2f) * Distance;
            town.Add(look.Build(Upgradable[i].SpriteIn(look), x, -38, 0.5f));
            town.Add(new Picture(Sprites.Icons.ArrowUp)
            {
                Width = 28, Position = new Vector2(x + 26, -24), Components = [new Hovering(4, i / 4f)],
            });
        }

        base.Show();
    }

    public void YesClick() => launcher.StartBattle(Parameters);

    /// <summary>Opens the first building with an affordable upgrade.</summary>
    public void NoClick()
    {
        // Upgradable must hold at least one building here, since the first entry is read without a
        // check.
        Hide();
        Upgradable[0].Door.Click();
    }
}
