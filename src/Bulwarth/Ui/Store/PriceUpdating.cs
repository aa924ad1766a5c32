using Tarrowind.GameCore.Backend.Purchases;

namespace Tarrowind.Bulwarth.UI.Store;

/// <summary>Shows the price of a product when its widget appears, and anew when the platform's store tells another one.</summary>
public sealed class PriceUpdating(PurchaseVornItem item, Block show) : Component
{
    protected override void OnEnabled()
    {
        item.OnUpdated += show;
        show();
    }

    protected override void OnDisabled() => item.OnUpdated -= show;
}
