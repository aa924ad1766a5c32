namespace Tarrowind.Bulwarth.City.UI.Controllers.Screens;

/// <summary>What the player can improve in one building of his city.</summary>
public abstract class UpgradesScreen : Screen
{
    private readonly UpgradeItemController[] upgradeControllers;

    protected UpgradesScreen(WorldManagers world, Phrase title, params Widget[] list)
    {
        Shop = world.UpgradeShop;
        var (gold, crystals) = (new Plate(Sprites.Icons.Gold) { Width = 84 }, new Plate(Sprites.Icons.Crystal) { Width = 72 });
        Purse.Add(gold);
        Purse.Add(crystals);
        Content = new Panel(title)
        {
            OnClose = Hide, Width = 600,
            Padding = new Borders(14, 14, 14, 16), Spacing = 4, ExpandWidth = true,
            Components = [new CurrencyController(gold, crystals, world.Shopping.State)],
            Children =
            [
                Purse,
                new Column { Spacing = 4, ExpandWidth = true, Padding = new Borders(12, 4, 12, 6), Children = list },
            ],
        };
        upgradeControllers = [.. Content.All<UpgradeItemController>(inactiveToo: true)];
        foreach (var item in upgradeControllers)
            item.Wanted += BuyUpgrade;
    }

    /// <summary>All that is ever sold here.</summary>
    public IEnumerable<UpgradeType> Upgrades => upgradeControllers.Select(static item => item.UpgradeType);

    protected UpgradeShop Shop { get; }

    /// <summary>What the player can spend.</summary>
    protected Row Purse { get; } = new() { Spacing = 16, Padding = new Borders(10, 0, 40, 0), Align = Align.Left };

    public override void Show()
    {
        UpdateViews();
        base.Show();
    }

    public virtual void UpdateViews()
    {
        foreach (var item in upgradeControllers)
            item.UpdateViews(Shop);
    }

    public void BuyUpgrade(UpgradeItemController item, Payment payment)
    {
        // A screen that fades away still takes taps, as nothing behind it shall have them.
        if (!IsShown || !Shop.Buy(item.UpgradeType, payment))
            return;
        Stage.Sound.Play(Sounds.Upgrade);
        item.ShowVisualSuccessPurchase();
        UpdateViews();
    }
}
