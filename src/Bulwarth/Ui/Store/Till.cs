namespace Tarrowind.Bulwarth.UI.Store;

/// <summary>Handles the store's purchases, one at a time. A double click buys only once.</summary>
public sealed class Till(ShoppingManager shopping, Loader loader)
{
    private const float DoubleClickSeconds = 0.4f;

    private double nextPurchase;

    /// <summary>Raised after a purchase, if the store is still open.</summary>
    public event Action? Sold;

    /// <summary>Whether clicks buy nothing now: during a purchase, and while the till rests.</summary>
    public bool IsBusy => loader.Active || loader.Stage.Clock.RealNow < nextPurchase;

    /// <param name="bought">Called after the purchase, if the store is still open.</param>
    public void Buy(ShopItem item, Action bought)
    {
        if (Admit())
            Purchase().Forget();

        async Task Purchase()
        {
            loader.Active = true;
            var purchase = await shopping.BuyShopItem(item.id);
            loader.Active = false;
            // The platform may answer after the player has closed the store.
            if (!purchase.Value || !loader.Parent!.IsRunning)
                return;
            bought();
            Sold?.Invoke();
        }
    }

    /// <param name="buy">Pays at once, and returns whether the player could.</param>
    public void Buy(Func<bool> buy)
    {
        if (Admit() && buy())
            Sold?.Invoke();
    }

    /// <summary>Sells nothing for a while.</summary>
    public void Rest(float seconds = DoubleClickSeconds) => nextPurchase = loader.Stage.Clock.RealNow + seconds;

    private bool Admit()
    {
        if (IsBusy)
            return false;
        Rest();
        return true;
    }
}
