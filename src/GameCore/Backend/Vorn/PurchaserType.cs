namespace Tarrowind.Vorn;

/// <summary>How much a player tends to spend. The names appear in analytics.</summary>
public enum PurchaserType
{
    NEWBIE = 1,
    MEANIE = 2,
    POORGUY = 3,
    MINNOW = 4,
    DOLPHIN = 5,
    WHALE = 6,
}

/// <summary>The conditions for a purchaser type.</summary>
/// <param name="MinPurchaseSum">Minimum price of the player's most expensive purchase, in dollars.</param>
/// <param name="MinDays">Minimum number of full days since the first launch.</param>
internal sealed record PurchaserData(PurchaserType Type, double MinPurchaseSum, int MinDays)
{
    // A double, like the prices: as a float, 1.99 would exceed a purchase of 1.99.
    public PurchaserData(JSONNode row)
        : this((PurchaserType)row["id"].AsInt(), row["min_purchase"].AsDouble(), row["min_days"].AsInt())
    {
    }
}
