/*
 * Shows an amount on a plate whose icon receives flying drops of one kind. The constructor shows
 * the first amount at once, while CountTo waits for the flight and then counts from the shown
 * value to the new one.
 */
using Tarrowind.Bulwarth.UI.Drops;
using Tarrowind.Engine.Drawing;
using Tarrowind.Engine.Interface;
using Tarrowind.Engine.Time;
using Tarrowind.GameCore.Features.DropItemSystem.Fx;
using Tarrowind.GameCore.Ui.Kit;
using Tarrowind.Utils;

namespace Tarrowind.Bulwarth.Battle.UI.Views;

/// <summary>What the player has of something. More of it flies here and is counted.</summary>
public sealed class CountingPlate : Widget
{
    private const float FlightSeconds = 1.2f, CountSeconds = 1;

    private readonly Plate plate;
    private double shown;

    public CountingPlate(SpriteId icon, GameDropItemType kind, double amount)
    {
        plate = Add(new Plate(icon));
        plate.Icon.AddComponent(new GameDropItemReceiver(kind) { UnregisterOnDisable = true });
        plate.Icon.AddComponent(new DropReceiveScaleFx());
        Show(amount);
    }

    /// <summary>Begins when the first pieces arrive.</summary>
    public void CountTo(double amount) =>
        this.Change(() => (float)shown, value => Show(value), (float)amount, CountSeconds)
            .After(FlightSeconds).OnEnd(() => Show(amount));

    /// <summary>
    /// Keeps number and text in step. CountTo calls it last with the exact double, because its
    /// steps run in float, which can't hold every whole number above 16,777,216.
    /// </summary>
    private void Show(double amount)
    {
        shown = amount;
        plate.Amount = AmountUtils.ToPrettyString(amount);
    }
}
