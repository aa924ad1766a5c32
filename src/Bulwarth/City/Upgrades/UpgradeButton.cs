/*
 * Offers one upgrade for one currency, with a price that rolls to its new value. Show asks the
 * shop for everything that depends on the player, so it has to be called again whenever money or
 * levels change.
 */
namespace Tarrowind.Bulwarth.Battle.UI.Views;

/// <summary>Buys the next step of an upgrade.</summary>
public sealed class UpgradeButton : PriceButton
{
    private readonly RollingNumber amount;

    public UpgradeButton(Currency currency, Action buy) : base(Icon(currency), Colors(currency), buy)
    {
        Currency = currency;
        // Called with the number to display; exactly 0 is written as a word.
        amount = new RollingNumber(this,
            number => Price = number == 0 ? Texts.Free : AmountUtils.ToPrettyString(number));
    }

    public Currency Currency { get; }

    /// <param name="shop">Says whether the upgrade is sold for this currency at all.</param>
    public void Show(UpgradeType upgrade, UpgradeShop shop)
    {
        var price = shop.Price(upgrade, Currency);
        // No price means that the upgrade isn't sold for this currency, so the button disappears
        // and the rest keeps its old values.
        Active = price != null;
        if (price is not { } next)
            return;
        amount.Value = next;
        IsTooDear = !shop.CanPay(upgrade, Currency);
        Steps = (shop.GetUpgradeLevel(upgrade), shop.GetMaximalLevel(upgrade));
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        Clicked += KRGC.Features.Vibration().HighVibrate;
    }

    /// <summary>
    /// Any other currency, gold included, gets the gold icon.
    /// </summary>
    private static SpriteId Icon(Currency currency) => currency switch
    {
        Currency.Crystals => Sprites.Icons.Crystal,
        Currency.SkillPoints => Sprites.Icons.Skill,
        _ => Sprites.Icons.Gold,
    };

    private static ButtonLook Colors(Currency currency) =>
        currency == Currency.Crystals ? ButtonLook.BuyWithCrystals : ButtonLook.Go;
}
