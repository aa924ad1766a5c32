/*
 * Holds the player's balances and subscription flag, which ShoppingManager changes and exposes
 * read-only as IShoppingState.
 */
using Tarrowind.GameCore.Backend.Purchases;

namespace Tarrowind.Bulwarth.World.Shopping;

public interface IShoppingState
{
    bool IsHaveSubscription { get; }

    CurrencyAmount Money { get; }

    CurrencyAmount Crystals { get; }
}

public sealed class ShoppingState : IShoppingState
{
    /// <summary>
    /// Null until ShoppingManager.Initialize creates them from the save; until then Money and
    /// Crystals read as 0.
    /// </summary>
    internal ShopCurrency? money, crystals;

    public bool IsHaveSubscription { get; internal set; }

    public CurrencyAmount Money => money?.GetValue<PDouble>().Value ?? 0;

    public CurrencyAmount Crystals => crystals?.GetValue<PDouble>().Value ?? 0;
}
