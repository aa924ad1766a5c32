namespace Tarrowind.Bulwarth.City.UI.Controllers.Screens;

/// <summary>Strengthens the wall.</summary>
public sealed class WallScreen : UpgradesScreen
{
    private static readonly TextStyle gainStyle = new(15, Weight.Black) { Color = Theme.Gain };

    private readonly Label gain;
    private readonly RollingNumber health;

    public WallScreen(WorldManagers world) : this(world, new Plate(Sprites.Battle.Hud.WallMedal), new Label { Style = gainStyle })
    {
    }

    private WallScreen(WorldManagers world, Plate health, Label gain) : base(world, Texts.CityWall,
        new Column
        {
            Height = 170,
            Children =
            [
                new Picture(Sprites.City.Buildings.Gate) { Height = 130, KeepsAspect = true },
                new Row { Spacing = Theme.Gap, Children = [health, gain] },
            ],
        },
        new UpgradeItemController(UpgradeType.Wall))
    {
        this.gain = gain;
        this.health = new RollingNumber(health, number => health.Amount = AmountHelper.ToPrettyString(Math.Round(number)));
    }

    public override ScreenType Type => ScreenType.Wall;

    public override void UpdateViews()
    {
        base.UpdateViews();
        var level = Shop.GetUpgradeLevel(UpgradeType.Wall);
        health.Value = HealthAt(level);
        gain.Active = Shop.CanBuyUpgrade(UpgradeType.Wall);
        gain.Text = $"+{AmountHelper.ToPrettyString(Math.Round(HealthAt(level + 1) - HealthAt(level)))}";
    }

    private float HealthAt(int level) => Player.Config.data.wall.health.At(Player.Battles.Castle, level);
}
