/*
 * Reads the store products that offers sell. OfferIapsData takes the id and reduces the
 * configuration's record to the fields that GetItemsNode copies; OfferIapsBase reads its own
 * fields by those names and hands the node to VornShopItem.
 */
using Tarrowind.GameCore.Backend.Purchases;

namespace Tarrowind.Bulwarth.Configuration.Base;

/// <summary>A product that the platform's store sells as an offer.</summary>
public sealed class OfferIapsBase(JSONNode json) : VornShopItem(json)
{
    /// <summary>The name by which an offer's reward refers to this product.</summary>
    public readonly string iapTitle = json["iap_title"].TextOr("");

    public readonly int oldIapId = json["old_iap_id"].GetIntOrDefault(-1);
    public readonly int monthCount = json["month_count"].GetIntOrDefault(-1);
    public readonly float discount = json["discount"].GetFloatOrDefault(-1);

    public sealed class OfferIapsData(ConfigNode source) : IBaseEntity
    {
        public readonly JSONNode json = GetItemsNode(source.Json);

        public int Id { get; } = source["id"].Int();

        public static JSONNode GetItemsNode(JSONNode source)
        {
            // StoreRecord.Of copies fields as text, so the numeric ones are added separately
            // below.
            var node = StoreRecord.Of(source, "iap_title");
            // An absent field becomes an explicit null, which keeps "not given" distinct from a
            // real 0.
            foreach (var name in new[] { "old_iap_id", "month_count" })
                node[name] = source[name].IsAbsent() ? JSONNode.Null() : source[name].AsInt();
            node["discount"] = source["discount"].IsAbsent() ? JSONNode.Null() : source["discount"].AsFloat();
            return node;
        }
    }
}
