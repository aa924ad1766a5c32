using Tarrowind.Bulwarth.World.Shopping;
using Tarrowind.Engine.Objects;
using Tarrowind.GameCore.Ui.Kit;
using Tarrowind.Utils;

namespace Tarrowind.Bulwarth.City.UI.Controllers;

/// <summary>The player's gold and crystals. What comes and goes is counted, faster when it is much.</summary>
public sealed class CurrencyController(Plate softCurrency, Plate hardCurrency, IShoppingState shoppingState) : Component, IUpdate
{
    /// <summary>In which two thirds of a change are counted.</summary>
    private const float Seconds = 0.25f;

    private double gold = double.NaN, crystals = double.NaN;

    public void Update()
    {
        Count(ref gold, shoppingState.Money, softCurrency);
        Count(ref crystals, shoppingState.Crystals, hardCurrency);
    }

    private void Count(ref double shown, double owned, Plate plate)
    {
        if (shown == owned)
            return;
        var next = shown + (owned - shown) * (1 - Math.Exp(-Stage.Clock.Delta / Seconds));
        shown = Math.Abs(owned - next) >= 1 ? next : owned;
        plate.Amount = AmountUtils.ToPrettyString(RoundDown(shown));
    }

    /// <summary>
    /// To the digits that are seen. Nobody would understand why 79.8, shown as 80, is not enough for 80, nor 1399 for 1.4k.
    /// </summary>
    private static double RoundDown(double amount)
    {
        var step = 1d;
        for (var unit = 1000d; amount >= unit; unit *= 1000)
            step = unit / 100;
        return Math.Floor(amount / step) * step;
    }
}
