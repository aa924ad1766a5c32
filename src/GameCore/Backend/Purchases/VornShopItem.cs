namespace Tarrowind.GameCore.Backend.Purchases;

/// <summary>Something that a player may buy in the platform's store.</summary>
public class PurchaseVornItem(JSONNode json)
{
    private readonly string? iosIapName = json["iap_ios"].GetStringOrDefault(null);
    private readonly string? androidIapName = json["iap_android"].GetStringOrDefault(null);

    /// <summary>Raised when the store has sent the price and the title.</summary>
    public event Block? OnUpdated;

    /// <summary>The product's name in the store; empty if it is sold only for crystals.</summary>
    public string IapName { get; } = json["iap"].TextOr("");

    public string IosIapName => string.IsNullOrEmpty(iosIapName) ? IapName : iosIapName;

    public string AndroidIapName => string.IsNullOrEmpty(androidIapName) ? IapName : androidIapName;

    public string PlatformInAppName => AndroidIapName;

    /// <summary>0: consumable, 1: permanent, 2: subscription.</summary>
    public int Type { get; } = json["product_type"].AsInt();

    public double DollarEquivalent { get; } = json["equivalent"].AsDouble();

    /// <summary>The configured price until the store has sent its own.</summary>
    public string LocalizedPrice { get; private set; } = json["default_price"].TextOr("");

    public string? LocalizedTitle { get; private set; }

    /// <summary>A three-letter code.</summary>
    public string? LocalizedCurrency { get; private set; }

    public SubscriptionAdditionalInfo? SubInfo { get; private set; }

    public string? OfferId { get; } = json["offer_id"].GetStringOrDefault(null);

    /// <summary>The title for stores that don't have their own.</summary>
    internal virtual string Title => IapName;

    public void Update(string currencyCode, string price, string title, SubscriptionAdditionalInfo? subInfo)
    {
        LocalizedCurrency = currencyCode;
        LocalizedPrice = price;
        LocalizedTitle = title;
        SubInfo = subInfo;
        OnUpdated.SafeInvoke();
    }
}

public class VornShopItem(JSONNode json) : PurchaseVornItem(json)
{
    public readonly int id = json["id"].AsInt();
    public readonly string name = json["name"].TextOr("");

    /// <summary>Dollars.</summary>
    public readonly double equivalent = json["equivalent"].AsDouble();

    internal override string Title => name;
}

/// <param name="SubscriptionPeriod">In ISO 8601, such as P1M.</param>
/// <param name="IntroductoryPriceLocale">The currency's three-letter code.</param>
public sealed record SubscriptionAdditionalInfo(
    string SubscriptionPeriod, string TrialSubPeriod, int IntroductoryPriceNumberOfPeriods, double IntroductoryPrice,
    string IntroductoryPriceLocale);
