/*
 * Sells the single wall upgrade below a picture of the gate, with the wall's health and what the
 * next level would add. UpdateViews computes both numbers through HealthAt, from the configuration
 * for the current castle and the bonus of the artifacts.
 */
using static Tarrowind.Bulwarth.UI.Scenery.Props;

namespace Tarrowind.Bulwarth.City.UI.Controllers.Screens;

/// <summary>Strengthens the wall.</summary>
public sealed class WallScreen : UpgradesScreen
{
    private static readonly TextStyle gainStyle = new(15, Weight.Black) { Color = Theme.Gain };

    private readonly Label gain;
    private readonly RollingNumber health;

    public WallScreen(WorldManagers world)
        : this(world, new Plate(Sprites.Battle.Hud.WallMedal), new Label { Style = gainStyle })
    {
    }

    /// <summary>
    /// The plate and the label come in as parameters because they are needed twice: inside the list
    /// for the base class, and in the body below.
    /// </summary>
    private WallScreen(WorldManagers world, Plate health, Label gain) : base(world, Texts.CityWall,
        new Column
        {
            Spacing = 4, Padding = new Insets(0, 2, 0, 2),
            Children =
            [
                new CastleView(world, Gatehouse) { Size = new Vector2(548, 136) },
                new Row { Spacing = Theme.Gap, Children = [health, gain] },
            ],
        },
        new UpgradeItemController(UpgradeType.Wall))
    {
        this.gain = gain;
        // In the callback, health is the plate from the parameter, not the field of the same name,
        // which is the rolling number.
        this.health = new RollingNumber(health, number => health.Amount = AmountUtils.ToPrettyString(number));
    }

    public override ScreenType Type => ScreenType.Wall;

    public override void UpdateViews()
    {
        base.UpdateViews();
        var level = Shop.GetUpgradeLevel(UpgradeType.Wall);
        health.Value = HealthAt(level);
        // Hidden when there is no further step to buy.
        gain.Active = Shop.CanBuyUpgrade(UpgradeType.Wall);
        // The gain includes the artifacts: with a bonus of 0.1, a step from 1000 to 1200 shows
        // 1100 and +220.
        gain.Text = $"+{AmountUtils.ToPrettyString(HealthAt(level + 1) - HealthAt(level))}";
    }

    /// <summary>
    /// Positions are relative to the middle of the view.
    /// </summary>
    private static Widget[] Gatehouse(TownLook look) =>
    [
        Put(Sprites.City.Scenery.Cloud, -170, 36, habit: new Drifting(14, 13)),
        Put(Sprites.City.Scenery.Cloud, 185, 42, 0.8f, mirrored: true, new Drifting(12, 17)),
        look.Build(look.Gate, 0, -54),
        Put(Sprites.City.People.Guard, -86, -60, 1.3f, habit: new Swaying(1.5f, 4)),
        Put(Sprites.City.People.Guard, 88, -60, 1.3f, mirrored: true, new Swaying(1.5f, 3.4f)),
    ];

    /// <summary>The wall's health at a level, including the bonus of worn artifacts.</summary>
    private float HealthAt(int level) => Player.Config.data.wall.health.At(Player.Battles.Castle, level)
        * (1 + Player.Artifacts.GetValueForStat(StatType.WallHealth));
}
