namespace Tarrowind.Tower.Model.Core;

/// <summary>What a bonus code has brought.</summary>
public sealed class BonusCodeInfo
{
    public CurrencyAmount hardCurrency;
    public bool hasOtherContent;
}
