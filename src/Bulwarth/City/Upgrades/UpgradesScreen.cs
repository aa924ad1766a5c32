/*
 * The common frame of the screens that sell upgrades: a panel with the purse on top and the
 * subclass's list below. The constructor searches that list for upgrade items and listens to them.
 * A tap on an affordable price runs BuyUpgrade, which refreshes all items if the shop agrees; a
 * tap on one that is too dear runs Refuse, which leads to the store or shows a tip. Subclasses
 * extend UpdateViews for what they display besides the items.
 */
namespace Tarrowind.Bulwarth.City.UI.Controllers.Screens;

/// <summary>Sells the upgrades of one building in the city.</summary>
public abstract class UpgradesScreen : Screen
{
    private readonly UpgradeItemController[] upgradeControllers;
    private readonly Tooltip advice = new(Texts.UpgradeEarn) { Active = false };

    protected UpgradesScreen(WorldManagers world, Phrase title, params Widget[] list)
    {
        Player = world;
        var gold = new Plate(Sprites.Icons.Gold) { Width = 84 };
        var crystals = new Plate(Sprites.Icons.Crystal) { Width = 72 };
        Purse.Add(gold);
        Purse.Add(crystals);
        Content = new Panel(title)
        {
            // A little low, so that the ribbon over four rows stays on the screen.
            OnClose = Hide, Width = 600, Position = new Vector2(0, -6),
            Padding = new Insets(14, 14, 14, 16), Spacing = 4, ExpandWidth = true,
            Components = [new CurrencyController(gold, crystals, world.Shopping.State)],
            Children =
            [
                Purse,
                new Column { Spacing = 4, ExpandWidth = true, Padding = new Insets(12, 4, 12, 6), Children = list },
            ],
        };
        // Needs the finished Content. Inactive items count too, because items can share a row in
        // which one is shown at a time; a hidden one would otherwise never be refreshed or sold.
        upgradeControllers = [.. Content.All<UpgradeItemController>(inactiveToo: true)];
        foreach (var item in upgradeControllers)
        {
            item.Wanted += BuyUpgrade;
            item.Refused += Refuse;
        }

        Add(advice);
    }

    /// <summary>All upgrades that are ever sold here.</summary>
    public IEnumerable<UpgradeType> Upgrades => upgradeControllers.Select(static item => item.UpgradeType);

    protected WorldManagers Player { get; }

    protected UpgradeShop Shop => Player.UpgradeShop;

    /// <summary>What the player can spend.</summary>
    protected Row Purse { get; } = new() { Spacing = 16, Padding = new Insets(10, 0, 40, 0), Align = Align.Left };

    /// <summary>Whether the player should earn gold, not buy it: in the first two waves, unless they keep losing.</summary>
    private bool IsNewcomer => Player.Battles.Wave <= 2 && Player.Analytics.AttemptsToWin <= 2;

    /// <summary>
    /// Throws if the upgrade isn't among those in Upgrades.
    /// </summary>
    public UpgradeItemController Item(UpgradeType upgrade) => upgradeControllers.First(item => item.UpgradeType == upgrade);

    public override void Show()
    {
        advice.Active = false;
        // Before the screen opens, so that it doesn't appear with the numbers of the last visit.
        // The subclass's override runs here.
        UpdateViews();
        base.Show();
    }

    public virtual void UpdateViews()
    {
        foreach (var item in upgradeControllers)
            item.UpdateViews(Shop);
    }

    public void BuyUpgrade(UpgradeItemController item, Currency currency)
    {
        // If the shop declines, nothing is played or refreshed.
        if (!Shop.Buy(item.UpgradeType, currency))
            return;
        Stage.Sound.Play(Sounds.Upgrade);
        item.ShowVisualSuccessPurchase();
        // Refreshes the other items as well, since the money just spent may have put their prices
        // out of reach.
        UpdateViews();
    }

    private void Refuse(UpgradeItemController item, UpgradeButton button)
    {
        // The store is offered only for gold and crystals, only to players past the beginning, and
        // only if there is a price. In other cases the tip appears.
        if (button.Currency != Currency.SkillPoints && !IsNewcomer && Shop.Price(item.UpgradeType, button.Currency) is { } price)
        {
            this.GoToStore(price, button.Currency == Currency.Gold ? CurrencyType.Gold : CurrencyType.Crystals);
            return;
        }

        // The point is 20 units above the middle of the button's top edge, converted by way of the
        // screen into this screen's own coordinates.
        var above = FromScreen(button.ToScreen(new Vector2(button.Width / 2, button.Height + 20)));
        advice.At(above.X, above.Y).Appear();
    }
}
