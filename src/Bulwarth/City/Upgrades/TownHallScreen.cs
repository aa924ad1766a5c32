/*
 * Offers the three town hall upgrades below a painted view of the castle, and shows the player's
 * skill points beside the gold and crystals. The base class finds the upgrade items in the list
 * and handles purchases; this class adds the skill point plate and the lock on TowerHeal. Both are
 * set anew in UpdateViews, which the base class also calls on showing and after a purchase.
 */
using static Tarrowind.Bulwarth.UI.Scenery.Props;

namespace Tarrowind.Bulwarth.City.UI.Controllers.Screens;

/// <summary>Sells upgrades for the skill points that victories bring.</summary>
public sealed class TownHallScreen : UpgradesScreen
{
    private readonly UpgradeItemController towerHeal;
    private readonly Plate tokenAmount = new(Sprites.Icons.Skill) { Width = 66 };

    public TownHallScreen(WorldManagers world) : this(world, new UpgradeItemController(UpgradeType.TowerHeal))
    {
    }

    /// <summary>
    /// The item is created by the public constructor, so that it can go into the base class's list
    /// and be kept here as well.
    /// </summary>
    private TownHallScreen(WorldManagers world, UpgradeItemController towerHeal) : base(world, Texts.CityTownhall,
        new CastleView(world, Town) { Height = 62 },
        new UpgradeItemController(UpgradeType.AddUnitsDmg), new UpgradeItemController(UpgradeType.Production), towerHeal)
    {
        this.towerHeal = towerHeal;
        // Takes up the free width, which pushes the skill points to the right end of the row.
        Purse.Add(new Widget { FlexibleWidth = 1 });
        // Narrow, to fit beside the tail of the ribbon.
        Purse.Add(new TextLine(Theme.Name, Texts.TownhallTokens) { Width = 62, Align = Align.Right });
        Purse.Add(tokenAmount);
    }

    public override ScreenType Type => ScreenType.Townhall;

    public override void UpdateViews()
    {
        tokenAmount.Amount = AmountUtils.ToPrettyString(Player.Upgrades.State.SkillPoints);
        // The default value clears the notice once the shop has opened the upgrade.
        towerHeal.Row.LockedUntil = Shop.IsOpen(UpgradeType.TowerHeal)
            ? default
            : Texts.TownhallUpgradeLockDesc(Player.Config.data.wall.unlockDestroyLevel);
        base.UpdateViews();
    }

    private static Widget[] Town(TownLook look) =>
    [
        Put(Sprites.City.Scenery.Cloud, 178, 18, 0.8f),
        look.Build(look.Barracks, -130, -26, 0.45f),
        look.Build(look.Mine, 136, -24, 0.5f),
        look.Build(look.TownHall, 0, -27, 0.35f),
        Put(Sprites.City.People.Merchant, -62, -28, habit: new Strolling(24, 0, 9, 14)),
        Put(Sprites.City.People.Child, 70, -28, habit: new Strolling(18, 0, 5, 8)),
    ];
}
