namespace Tarrowind.Bulwarth.Battle.UI.Controllers;

/// <summary>
/// The counters beside a battle's reward. They add its free part first, then the bonus as its coins and crystals arrive.
/// </summary>
public sealed class RewardPurse : Widget
{
    private const int PiecesPerCard = 5;

    private readonly DropItemSystem? drops = KRGC.Features.DropItemSystem();
    private readonly Plate gold = new(Sprites.Icons.Gold), crystals = new(Sprites.Icons.Crystal);
    private readonly IShoppingState owned;
    private readonly Counted counted;
    private int coinsInFlight, crystalsInFlight;

    /// <param name="owned">The player's purse.</param>
    /// <param name="paid">The battle's reward. Its free part is already in the purse, the bonus isn't.</param>
    public RewardPurse(IShoppingState owned, in BattleReward paid)
    {
        this.owned = owned;
        // Without rounding, adding a reward to 80 and subtracting it again may show 79.
        var before = Math.Round((double)owned.Money - (double)paid.money - (double)paid.moneyFromField, 3);
        counted = new Counted { Money = Math.Max(0, before), Crystals = owned.Crystals };
        Anchor = Anchor.Fill;
        Add(new Row
        {
            Anchor = Anchor.TopRight, Position = new Vector2(-8, -6), Spacing = 22, Children = [gold, crystals],
            Components = [new CurrencyController(gold, crystals, counted)],
        });
    }

    /// <summary>Shows everything paid so far at once.</summary>
    public void CatchUp()
    {
        counted.Money = owned.Money;
        counted.Crystals = owned.Crystals;
    }

    /// <summary>Lets the gold and the crystals of these cards fly to the counters.</summary>
    public void SendDropItems(RewardCards cards)
    {
        foreach (var (card, kind) in cards.Money)
        {
            var from = card.ToScreen(card.Size / 2);
            var isGold = kind == GameDropItemType.SoftCurrency;
            (isGold ? ref coinsInFlight : ref crystalsInFlight) += PiecesPerCard;
            drops?.DropItem(isGold ? new SoftCurrencyGameDropItemData(from) : new HardCurrencyGameDropItemData(from),
                (isGold ? gold : crystals).Receiver, overrideItemsCount: PiecesPerCard);
        }
    }

    protected override void OnFirstFrame()
    {
        gold.Receiver!.OnItemDelivered += () => counted.Money = Step(counted.Money, owned.Money, ref coinsInFlight);
        crystals.Receiver!.OnItemDelivered +=
            () => counted.Crystals = Step(counted.Crystals, owned.Crystals, ref crystalsInFlight);
    }

    /// <summary>Each coin or crystal that arrives adds an equal share of the amount still missing from the counter.</summary>
    private static double Step(double counted, double owned, ref int inFlight) =>
        inFlight > 0 ? double.Lerp(counted, owned, 1.0 / inFlight--) : counted;

    private sealed class Counted : IShoppingState
    {
        public bool IsHaveSubscription => false;

        public CurrencyAmount Money { get; set; }

        public CurrencyAmount Crystals { get; set; }
    }
}
