namespace Tarrowind.Bulwarth.Configuration.Base;

/// <summary>What the levels of one upgrade cost.</summary>
public sealed class UpgradePriceBase(ConfigNode json) : BaseEntity(json)
{
    public readonly string name = json["name"].Text();

    /// <summary>By castle.</summary>
    public readonly CastlePricesBase[] castles = json["prices"].Array(castle => new CastlePricesBase(castle));
}

public sealed class CastlePricesBase(ConfigNode json)
{
    public readonly int castle = json["castle"].Int();

    /// <summary>The price from each level to the next, up to the highest one.</summary>
    public readonly CurrencyPriceBase[] prices = json["amount"].Array(step => new CurrencyPriceBase(step));
}

/// <summary>A price in skill points, or two prices, in gold and in crystals, of which the player pays one.</summary>
public sealed class CurrencyPriceBase(ConfigNode json)
{
    public readonly int token = json["token"].Int();
    public readonly double money = json["soft"].Double(), crystal = json["hard"].Double();
}
