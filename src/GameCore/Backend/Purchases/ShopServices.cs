using Tarrowind.GameCore.Features.Vorn;
using Tarrowind.Vorn;
using Details = System.Collections.Generic.IReadOnlyDictionary<string, object?>;

namespace Tarrowind.GameCore.Backend.Purchases;

/// <summary>What a shop needs from the framework to sell for money and to send analytics.</summary>
/// <param name="TotalTime">Seconds since the first launch.</param>
public sealed record ShopServices(
    VornFeature Vorn, IShopAnalytics? Analytics, NotificationsFeature Notifications, Preferences Preferences,
    Func<long> TotalTime)
{
    /// <returns>Null when the backend client is switched off.</returns>
    public static ShopServices? From(IFeatureStorage features, PlatformServices platform)
    {
        var analytics = features.AllFeatures.OfType<IShopAnalytics>().FirstOrDefault();
        var clock = features.Chronometer();
        return features.Vorn() is { } vorn
            ? new ShopServices(vorn, analytics, features.Notifications(), platform.Preferences, () => clock.TotalTime)
            : null;
    }
}

/// <summary>Analytics for a shop's purchases and currency changes.</summary>
public interface IShopAnalytics
{
    void SendEvent(string name);

    /// <param name="amount">Dollars left after the store's share.</param>
    void Purchase(string productId, double amount, string? currentHardCurrency, string typeOfPurchaser,
        Details? additionalInformation, VornShopItem shopItem, PurchaseAnswer answer);

    void PurchaseSucceded(VornShopItem? shopItem);

    void PurchaseFailed(VornShopItem? shopItem, FailCode errorCode, string? errorMessage, string? receipt);

    void DayHardCurrency(string day, string? amount);

    void AddCurrency(string name, string currentAmountCurrency, string addAmountCurrency, Details? additionalInformation);

    void SpendCurrency(string name, string currentAmountCurrency, string spendAmountCurrency, Details? additionalInformation);

    void ReplaceCurrency(string name, string currentAmountCurrency, string newAmountCurrency, Details? additionalInformation);
}
