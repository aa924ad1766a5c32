namespace Tarrowind.GameCore.Backend.Purchases;

/// <summary>Something that a player may buy in the platform's store.</summary>
public class PurchaseVornItem(JSONNode json, string playerId)
{
    private readonly string? iosIapName = json["iap_ios"].GetStringOrDefault(null);
    private readonly string? androidIapName = json["iap_android"].GetStringOrDefault(null);

    /// <summary>Its name in the store; none for what is sold for crystals only.</summary>
    public string IapName { get; } = json["iap"].GetStringOrDefault("")!;

    public string IosIapName => string.IsNullOrEmpty(iosIapName) ? IapName : iosIapName;

    public string AndroidIapName => string.IsNullOrEmpty(androidIapName) ? IapName : androidIapName;

    /// <summary>0 is used up, 1 is bought once for all, 2 is a subscription.</summary>
    public int Type { get; } = json["product_type"].AsInt();

    public double DollarEquivalent { get; } = json["equivalent"].AsDouble();

    /// <summary>Until the store has told its own.</summary>
    public string LocalizedPrice { get; } = json["default_price"].GetStringOrDefault("")!;

    public string? OfferId { get; } = json["offer_id"].GetStringOrDefault(null);

    public string PlayerId { get; } = playerId;
}

public class VornShopItem(JSONNode json, string playerId) : PurchaseVornItem(json, playerId)
{
    public readonly int id = json["id"].AsInt();
    public readonly string name = json["name"].GetStringOrDefault("")!;
}
