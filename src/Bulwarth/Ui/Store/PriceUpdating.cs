using Tarrowind.GameCore.Backend.Purchases;

namespace Tarrowind.Bulwarth.UI.Store;

/// <summary>Shows a product's price when its widget appears, and again when the platform's store reports a new one.</summary>
public sealed class PriceUpdating(PurchaseVornItem item, Block show) : Component
{
    protected override void OnEnabled()
    {
        item.OnUpdated += show;
        show();
    }

    protected override void OnDisabled() => item.OnUpdated -= show;
}
