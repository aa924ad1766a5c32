namespace Tarrowind.Bulwarth.City.UI.Controllers;

/// <summary>
/// The counters of gold and crystals. Rewards fly to them, and they count every change up or down. While disabled, they stand
/// still until the first piece of a reward arrives.
/// </summary>
/// <remarks>A screen with only one currency passes null for the other plate.</remarks>
public sealed class CurrencyController(Plate? softCurrency, Plate? hardCurrency, IShoppingState shoppingState)
    : Component, IUpdate
{
    private readonly RollingNumber? gold = Count(softCurrency), crystals = Count(hardCurrency);

    public void Update()
    {
        gold?.Value = shoppingState.Money;
        crystals?.Value = shoppingState.Crystals;
    }

    protected override void OnCreated()
    {
        Receive(softCurrency, GameDropItemType.SoftCurrency);
        Receive(hardCurrency, GameDropItemType.HardCurrency);
    }

    private void Receive(Plate? plate, GameDropItemType kind)
    {
        if (plate == null)
            return;
        plate.Receiver = new GameDropItemReceiver(kind) { UnregisterOnDisable = true };
        plate.Receiver.OnItemDelivered += () => Enabled = true;
    }

    private static RollingNumber? Count(Plate? plate) => plate == null
        ? null
        : new(plate, number => plate.Amount = AmountUtils.ToPrettyString(RoundDown(number))) { Seconds = 0.8f };

    /// <summary>Rounds down to the digits shown: 79.8 must not look like enough for 80, nor 1399 for 1.4k.</summary>
    private static double RoundDown(double amount)
    {
        var step = 1d;
        for (var unit = 1000d; amount >= unit; unit *= 1000)
            step = unit / 100;
        return Math.Floor(amount / step) * step;
    }
}
