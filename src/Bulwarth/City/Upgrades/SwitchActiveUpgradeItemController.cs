namespace Sources.City.UI.Controllers;

/// <summary>Upgrades that take turns in one place of a list.</summary>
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

    /// <summary>Begins with the first upgrade that is open. Without any, the place is gone.</summary>
    public void Open(UpgradeShop shop)
    {
        foreach (var item in upgradeItemControllers)
            item.Active = shop.IsOpen(item.UpgradeType);
        Active = upgradeItemControllers.Any(static item => item.Active);
        var hasOthers = upgradeItemControllers.Count(static item => item.Active) > 1;
        foreach (var (place, item) in upgradeItemControllers.Index())
        {
            item.Row.Next = hasOthers ? SwitchActiveUpgrade : null;
            item.Row.NextName = UpgradeViewConfig.ShortName(After(place).UpgradeType);
        }

        CheckOneActive();
    }

    /// <summary>Tells on the switch whether the player could buy an upgrade that is hidden.</summary>
    public void UpdateViews(UpgradeShop shop)
    {
        foreach (var item in upgradeItemControllers)
            item.Row.IsNextAffordable =
                upgradeItemControllers.Any(other => other != item && shop.CanPay(other.UpgradeType, Payment.Gold));
    }

    public void CheckOneActive()
    {
        foreach (var other in upgradeItemControllers.Where(static item => item.Active).Skip(1).ToArray())
            other.Active = false;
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
