using Tarrowind.GameCore.Backend.Purchases;

namespace Tarrowind.Bulwarth.Configuration.Base;

public enum TypeShopItem
{
    GoldPack = 1,
    CrystalsPack = 2,
    Offer = 3,
    Subscription = 4,
}

/// <summary>Something that the game's store sells, for crystals or for money.</summary>
public sealed class ShopItem(ShopItem.ShopItemData data) : VornShopItem(data.GetItemsNode())
{
    public readonly TypeShopItem type = data.type;

    /// <summary>Gold, as a multiple of the next wave's reward.</summary>
    public readonly float factor = data.factor;

    public readonly CurrencyAmount crystals = data.crystals;

    /// <summary>If above 0, a gold pack is paid for in crystals, not with money.</summary>
    public readonly CurrencyAmount crystalsPrice = data.crystalsPrice;

    public readonly bool isSubscription = data.isSubscription;

    /// <summary>The fraction of the price that the player saves.</summary>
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

/// <summary>Turns a product of the configuration into what the framework's shop reads.</summary>
internal static class StoreRecord
{
    private static readonly string[] shared =
        ["id", "equivalent", "name", "product_type", "iap", "iap_ios", "iap_android", "default_price"];

    /// <summary>Each field as a string, or null if the product lacks it.</summary>
    public static JSONNode Of(JSONNode product, params string[] further)
    {
        var node = JSONNode.Object();
        foreach (var name in shared.Concat(further))
            node[name] = product[name].IsAbsent() ? JSONNode.Null() : product[name].Text;
        return node;
    }
}
