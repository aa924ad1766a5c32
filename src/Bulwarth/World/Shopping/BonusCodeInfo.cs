namespace Tarrowind.Tower.Model.Core;

/// <summary>What a bonus code has brought.</summary>
public sealed class BonusCodeInfo(CurrencyAmount hardCurrency = default, bool hasOtherContent = false)
{
    public CurrencyAmount hardCurrency = hardCurrency;
    public bool hasOtherContent = hasOtherContent;
}
