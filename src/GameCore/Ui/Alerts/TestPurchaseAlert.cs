using System.Globalization;

namespace Tarrowind.GameCore.Ui.Alerts;

/// <summary>Replaces the dialog in which a real store would ask the player to pay.</summary>
public sealed class TestPurchaseAlert : Alert
{
    /// <param name="answered">Called with the reason why the player doesn't buy, or with null if they do.</param>
    public TestPurchaseAlert(StoreProduct product, Block<PurchaseFault?> answered)
    {
        Icon = Sprites.Icons.Cart;
        Title = Texts.KrgcUiTestStoreTitle;
        Message = Texts.KrgcUiTestStoreMessage;
        Content = _ => new Row
        {
            Background = Sprites.Kit.CardSelected, MinWidth = 210, Height = 38, Padding = new Insets(14, 0, 14, 3),
            Spacing = Theme.WideGap,
            Children =
            [
                new TextLine(Theme.Name, Phrase.Of(product.Title)),
                new Widget { FlexibleWidth = 1 },
                new TextLine(Theme.Name with { Color = Theme.Gain },
                    product.Price.ToString("$0.00", CultureInfo.InvariantCulture)),
            ],
        };
        BackAnswer = new AlertButton(Texts.Cancel, () => answered(PurchaseFault.Cancelled), ButtonLook.Neutral);
        Answers = [BackAnswer, new AlertButton(Texts.KrgcUiTestStoreBuy, () => answered(null), ButtonLook.Go)];
    }

    protected internal override bool IsPayment => true;

    /// <summary>Makes the <see cref="SandboxStore"/> ask with this alert. A real store has its own dialog.</summary>
    public static void AskFor(IStore store, AlertsFeature alerts) => (store as SandboxStore)?.Ask = product =>
        alerts.Ask<PurchaseFault?>(answered => new TestPurchaseAlert(product, answered));
}
