namespace Tarrowind.Bulwarth.City.UI.Controllers.Screens;

/// <summary>Spends the skill points of won waves.</summary>
public sealed class TownHallScreen : UpgradesScreen
{
    private readonly UpgradeItemController towerHeal;
    private readonly Plate tokenAmount = new(Sprites.Icons.Skill) { Width = 66 };

    public TownHallScreen(WorldManagers world) : this(world, new UpgradeItemController(UpgradeType.TowerHeal))
    {
    }

    private TownHallScreen(WorldManagers world, UpgradeItemController towerHeal) : base(world, Texts.CityTownhall,
        new UpgradeItemController(UpgradeType.AddUnitsDmg), new UpgradeItemController(UpgradeType.Production), towerHeal)
    {
        this.towerHeal = towerHeal;
        Purse.Add(new Widget { FlexibleWidth = 1 });
        // Beside the tail of the ribbon.
        Purse.Add(new TextLine(Theme.Name, Texts.TownhallTokens) { Width = 62, Align = Align.Right });
        Purse.Add(tokenAmount);
    }

    public override ScreenType Type => ScreenType.Townhall;

    public override void UpdateViews()
    {
        tokenAmount.Amount = AmountHelper.ToPrettyString(Player.Upgrades.State.SkillPoints);
        towerHeal.Row.LockedUntil = Shop.IsOpen(UpgradeType.TowerHeal)
            ? default
            : Texts.TownhallUpgradeLockDesc(Player.Config.data.wall.unlockDestroyLevel);
        base.UpdateViews();
    }
}
