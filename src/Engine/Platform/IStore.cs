namespace Tarrowind.Engine.Platform;

public enum ProductKind
{
    /// <summary>Can be bought again and again.</summary>
    Consumable,

    /// <summary>Is bought once and stays.</summary>
    Lasting,

    Subscription,
}

/// <summary>Something that the game wants to sell. Real stores have prices and titles of their own.</summary>
public sealed record StoreProduct(string Name, ProductKind Kind, string Title, decimal Price);

/// <summary>A product with the store's price.</summary>
/// <param name="Product">The product as the game describes it.</param>
/// <param name="Currency">Three-letter code of the price's currency.</param>
/// <param name="PriceText">The price as players in this country write it.</param>
public sealed record StoreOffer(StoreProduct Product, string Currency, string PriceText)
{
    /// <summary>JSON with the subscription's periods and introductory prices.</summary>
    public string? SubscriptionDetails { get; init; }
}

/// <summary>A purchase that the player has paid for.</summary>
/// <param name="Product">The product's name.</param>
/// <param name="Transaction">Unique for every purchase.</param>
/// <param name="Receipt">Proves the purchase to a server.</param>
public sealed record Purchase(string Product, string Transaction, string Receipt)
{
    /// <summary>A test purchase: no money was charged.</summary>
    public bool IsTest { get; init; }
}

public enum PurchaseFault
{
    Unavailable = 1,
    AlreadyOwned = 2,
    Declined = 3,
    Cancelled = 4,
}

/// <summary>Sells for real money. Replies and events come later, on the main loop.</summary>
public interface IStore
{
    /// <summary>
    /// Raised when a purchase is paid, and again after every start until it is confirmed, so that none is lost.
    /// </summary>
    event Action<Purchase>? Paid;

    event Action<string, PurchaseFault>? Failed;

    Task<Reply<IReadOnlyList<StoreOffer>>> Open(IReadOnlyList<StoreProduct> products);

    /// <summary>Whether the player has this lasting product, or this subscription is running.</summary>
    bool Owns(string product);

    /// <param name="replaced">A running subscription that the new one replaces.</param>
    void Buy(string product, string? replaced = null);

    /// <summary>Call when the player has received what was bought.</summary>
    void Confirm(string transaction);
}
