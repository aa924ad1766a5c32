namespace Sources.City.UI.Controllers;

/// <summary>Upgrades that share one row of a list.</summary>
public sealed class SwitchActiveUpgradeItemController : Column
{
    private readonly UpgradeItemController[] upgradeItemControllers;

    public SwitchActiveUpgradeItemController(params UpgradeItemController[] upgradeItemControllers)
    {
        this.upgradeItemControllers = upgradeItemControllers;
        ExpandWidth = true;
        foreach (var item in upgradeItemControllers)
            Add(item);
    }

    /// <summary>
    /// Shows the upgrade that the player last chose here, or the first one available. Hides the row if there is none.
    /// </summary>
    public void Open(UpgradeShop shop)
    {
        var open = Array.FindAll(upgradeItemControllers, item => shop.IsOpen(item.UpgradeType));
        var shown = Array.Find(open, static item => item.Active) ?? open.FirstOrDefault();
        Active = shown != null;
        foreach (var (place, item) in upgradeItemControllers.Index())
        {
            item.Active = item == shown;
            item.Row.Next = open.Length > 1 ? SwitchActiveUpgrade : null;
            item.Row.NextName = UpgradeViewConfig.ShortName(After(place).UpgradeType);
        }
    }

    /// <summary>Marks the switch if the player can afford a hidden upgrade.</summary>
    public void UpdateViews(UpgradeShop shop)
    {
        foreach (var item in upgradeItemControllers)
            item.Row.IsNextAffordable =
                upgradeItemControllers.Any(other => other != item && shop.CanPay(other.UpgradeType, Currency.Gold));
    }

    public void SwitchActiveUpgrade()
    {
        var shown = Math.Max(0, Array.FindIndex(upgradeItemControllers, static item => item.Active));
        upgradeItemControllers[shown].Active = false;
        var next = After(shown);
        next.Active = true;
        next.Alpha = 0.2f;
        next.FadeTo(1, 0.2f);
    }

    private UpgradeItemController After(int place) => upgradeItemControllers[(place + 1) % upgradeItemControllers.Length];
}
