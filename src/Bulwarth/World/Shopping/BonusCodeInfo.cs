namespace Tarrowind.Tower.Model.Core;

/// <summary>What a bonus code has given the player.</summary>
public sealed class BonusCodeInfo
{
    public CurrencyAmount hardCurrency;
    public bool hasOtherContent;
}
