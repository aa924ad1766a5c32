namespace Tarrowind.Bulwarth.Battle.UI.Views;

/// <summary>Buys the next step of an upgrade.</summary>
public sealed class UpgradeButton : PriceButton
{
    private readonly RollingNumber amount;

    public UpgradeButton(Payment payment, Action buy) : base(Currency(payment), Colors(payment), buy)
    {
        Payment = payment;
        amount = new RollingNumber(this,
            number => Price = number == 0 ? Texts.Free : AmountUtils.ToPrettyString(number));
    }

    public Payment Payment { get; }

    /// <param name="shop">Knows whether it is sold for this currency at all.</param>
    public void Show(UpgradeType upgrade, UpgradeShop shop)
    {
        var price = shop.Price(upgrade, Payment);
        Active = price != null;
        if (price is not { } next)
            return;
        amount.Value = next;
        IsTooDear = !shop.CanPay(upgrade, Payment);
        Steps = (shop.GetUpgradeLevel(upgrade), shop.GetMaximalLevel(upgrade));
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        Clicked += KRGC.Features.Vibration().HighVibrate;
    }

    private static SpriteId Currency(Payment payment) => payment switch
    {
        Payment.Crystals => Sprites.Icons.Crystal,
        Payment.SkillPoints => Sprites.Icons.Skill,
        _ => Sprites.Icons.Gold,
    };

    private static ButtonLook Colors(Payment payment) => payment == Payment.Crystals ? ButtonLook.BuyWithCrystals : ButtonLook.Go;
}
