namespace Tarrowind.Vorn;

/// <summary>How much a player is ready to spend. Reports know the types by these names.</summary>
public enum PurchaserType
{
    NEWBIE = 1,
    MEANIE = 2,
    POORGUY = 3,
    MINNOW = 4,
    DOLPHIN = 5,
    WHALE = 6,
}

/// <summary>What it takes to be of a purchaser type.</summary>
/// <param name="MinPurchaseSum">Dollars of the player's dearest purchase.</param>
/// <param name="MinDays">Full days since the first launch.</param>
internal sealed record PurchaserData(PurchaserType Type, double MinPurchaseSum, int MinDays)
{
    // As a double like the prices: as a float, 1.99 would lie above a purchase of 1.99.
    public PurchaserData(JSONNode row)
        : this((PurchaserType)row["id"].AsInt(), row["min_purchase"].AsDouble(), row["min_days"].AsInt())
    {
    }
}
