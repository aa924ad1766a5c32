using Tarrowind.GameCore.Backend.Purchases;

namespace Tarrowind.Bulwarth.Configuration.Base;

public enum TypeShopItem
{
    GoldPack = 1,
    CrystalsPack = 2,
    Offer = 3,
    Subscription = 4,
}

/// <summary>Something on the shelves of the store, for one player.</summary>
public sealed class ShopItem(ShopItem.ShopItemData data) : VornShopItem(data.GetItemsNode())
{
    public readonly TypeShopItem type = data.type;

    /// <summary>Gold, in rewards of the next wave.</summary>
    public readonly float factor = data.factor;

    public readonly CurrencyAmount crystals = data.crystals;

    /// <summary>Above 0 it is paid in crystals, not in money.</summary>
    public readonly CurrencyAmount crystalsPrice = data.crystalsPrice;

    public readonly bool isSubscription = data.isSubscription;

    /// <summary>The share that the player saves.</summary>
    public readonly float profit = data.profit;

    public readonly bool popular = data.popular;

    public sealed class ShopItemData(ConfigNode json) : BaseEntity(json)
    {
        internal readonly TypeShopItem type = (TypeShopItem)json["type"].Int();
        internal readonly float factor = json["gold_factor"].Float(0);
        internal readonly CurrencyAmount crystals = json["crystals"].Double(0), crystalsPrice = json["crystals_price"].Double(0);
        internal readonly bool isSubscription = json["sub"].Bool(false);
        internal readonly float profit = json["profit"].Float(0);
        internal readonly bool popular = json["popular"].Bool(false);

        public readonly JSONNode jObject = json.Json;

        public JSONNode GetItemsNode() => StoreRecord.Of(jObject);
    }
}

/// <summary>What the framework's shop reads of a product of the configuration.</summary>
internal static class StoreRecord
{
    private static readonly string[] shared =
        ["id", "equivalent", "name", "product_type", "iap", "iap_ios", "iap_android", "default_price"];

    /// <summary>Every member as a text, or null where the product has none.</summary>
    public static JSONNode Of(JSONNode product, params string[] further)
    {
        var node = JSONNode.Object();
        foreach (var name in shared.Concat(further))
            node[name] = product[name] == null ? JSONNode.Null() : product[name].Text;
        return node;
    }
}
