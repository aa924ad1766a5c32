using System.Globalization;
using System.Text.RegularExpressions;

namespace Tarrowind.GameCore.Backend.Purchases;

/// <summary>Puts other prices into the store's price text. A text without a number stays as it is.</summary>
public static partial class PriceTexts
{
    /// <summary>From the first numeric character to the last.</summary>
    [GeneratedRegex(@"\p{N}(.*\p{N})?")]
    private static partial Regex Number { get; }

    /// <summary>Three digits after the last separator are a group of thousands: prices have at most two decimals.</summary>
    [GeneratedRegex(@"^(?<whole>[0-9]+([.,'’\s][0-9]{2,3})*?)([.,](?<cents>[0-9]{1,2}))?$")]
    private static partial Regex Amount { get; }

    public static string ReplaceLocalizedPrice(this PurchaseVornItem? item, double value) =>
        Number.Replace(item?.LocalizedPrice ?? "", value.ToString(CultureInfo.InvariantCulture));

    /// <summary>The price per period, such as a month's price from a year's price and 12 periods.</summary>
    public static string ReplaceWithPeriodicPrice(this PurchaseVornItem? item, double price, int period) =>
        item.ReplaceLocalizedPrice(Math.Round(price / period, 2, MidpointRounding.ToEven));

    /// <summary>The store's price times <paramref name="multiplyer"/>, rounded to a whole number.</summary>
    public static string ReplaceLocalizedPriceWithMultiplyer(this PurchaseVornItem? item, double multiplyer) =>
        Number.Replace(item?.LocalizedPrice ?? "", number =>
        {
            if (Amount.Match(number.Value) is not { Success: true } amount)
                return number.Value;
            var whole = string.Concat(amount.Groups["whole"].Value.Where(char.IsAsciiDigit));
            var price = double.Parse($"{whole}.{amount.Groups["cents"].Value}0", CultureInfo.InvariantCulture);
            return (price * multiplyer).ToString("0", CultureInfo.InvariantCulture);
        });
}
