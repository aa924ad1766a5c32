using Tarrowind.GameCore.Backend.Purchases;

namespace Tarrowind.Bulwarth.World.Shopping;

public sealed partial class ShoppingManager
{
    /// <summary>The offer being bought in the platform's store (0 = none), and the user type of its reward.</summary>
    private int pursharingOfferBaseId, pursharingRewardBaseUserType;

    public IReadOnlyList<ShopItem> ShopItems =>
        field ??= [.. config.collections.shopItems.Select(data => new ShopItem(data))];

    public IReadOnlyList<OfferIapsBase> OfferIapsBases =>
        field ??= [.. config.collections.offerIapsBases.Select(data => new OfferIapsBase(data.json))];

    public Subject<OffersState> OnOfferAppear { get; } = new();

    /// <summary>Raised when an offer is bought or runs out.</summary>
    public Subject<Unit> OnOfferEnd { get; } = new();

    /// <summary>The subscription that the store sells.</summary>
    public ShopItem? Subscription => ShopItems.LastOrDefault(static item => item.isSubscription);

    /// <summary>The store's id for the player's subscription; null without one.</summary>
    public string? SubscriptionId => state.IsHaveSubscription ? Subscription?.IapName : null;

    /// <summary>The item that the platform's store sells for this reward; null if there is none.</summary>
    public OfferIapsBase? FindOfferItem(RewardBase reward) =>
        OfferIapsBases.FirstOrDefault(item => item.iapTitle == reward.offerIap);

    /// <summary>
    /// Gold packs with a price in crystals are paid for at once; everything else goes through the platform's store.
    /// </summary>
    /// <returns>Whether the item was bought; false if the player has cancelled.</returns>
    public async Task<Reply<bool>> BuyShopItem(int id)
    {
        var item = ShopItems.FirstOrDefault(item => item.id == id);
        var purchase = item is { type: TypeShopItem.GoldPack } && item.crystalsPrice > 0
            ? BuyForCrystals(item.crystalsPrice, () => ApplyShopItem(item))
            : await PurchaseShopItem(item);
        if (purchase.Value && item!.type == TypeShopItem.GoldPack)
            analytics.BuyGold(item.id);
        else if (purchase.Value && item!.isSubscription)
            analytics.BuySubscription();
        return purchase;
    }

    /// <summary>An offer sold for crystals is paid for at once; all others go through the platform's store.</summary>
    /// <returns>Whether the offer was bought; false if the player has cancelled.</returns>
    public async Task<Reply<bool>> BuyOfferBase(OffersBase offer)
    {
        if (!(offer.type == OfferType.SubRenew || offers.IsActual(offer)) || offer.Reward is not { } reward)
            return Failure.Unknown;
        if (offer.type == OfferType.SubByCrystals)
            return BuyForCrystals(offer.crytalsPrice, () => ApplyOfferBase(offer, reward));

        pursharingOfferBaseId = offer.Id;
        pursharingRewardBaseUserType = reward.userType;
        var purchase = await PurchaseShopItem(FindOfferItem(reward));
        // Not all failures are reported to ShopItemFailed.
        if (!purchase.Succeeded)
            ForgetPendingOffer();
        return purchase;
    }

    public void ApplyShopItem(ShopItem item)
    {
        if (item.type == TypeShopItem.Subscription)
            state.IsHaveSubscription = true;
        else if (item.type == TypeShopItem.CrystalsPack)
            AddCrystals(item.crystals);
        else if (item.type == TypeShopItem.GoldPack)
            AddMoney(CalculateGoldForPack(item));
    }

    public void ApplyOfferBase(OffersBase offer, RewardBase reward)
    {
        ApplyReward(reward);
        offers.purchasedOffers.Add(offer.Id);
        OnOfferEnd.OnNext(Unit.Default);
    }

    public void ApplyReward(RewardBase? reward)
    {
        if (reward == null)
            return;
        AddMoney(CalculateGoldWave() * reward.goldFactor);
        AddCrystals(reward.crystals);
        if (reward.immortalTime != 0)
            lives.EnableImmortality(reward.immortalTime * 60);
        foreach (var booster in reward.boosters)
            battles.IncrementBooster((BoosterType)booster.id, booster.count);
        foreach (var entry in reward.artifacts)
            if (config.collections.artifacts.GetById(entry.id) is { } artifact)
                artifacts.AddArtifact(artifact);
    }

    protected override void ShopItemPurchased(VornShopItem? item)
    {
        if (item != null)
            analytics.Purchased(item.id, item.IapName, item.equivalent);
        if (item is ShopItem pack)
            ApplyShopItem(pack);
        else if (item is OfferIapsBase paid && FindPaidOffer(paid) is ({ } offer, { } reward))
            ApplyOfferBase(offer, reward);
        ForgetPendingOffer();
    }

    protected override void ShopItemRestored(VornShopItem item)
    {
        if (item is not ShopItem { type: TypeShopItem.Subscription } || state.IsHaveSubscription)
            return;
        state.IsHaveSubscription = true;
        Save();
    }

    protected override void ShopItemCanceled(VornShopItem? item) => ForgetPendingOffer();

    protected override void ShopItemFailed(VornShopItem? item) => ForgetPendingOffer();

    /// <summary>
    /// The offer that the player has paid for. If its ids were lost or overwritten, returns an unbought offer with the same
    /// product, preferably a running one.
    /// </summary>
    private (OffersBase? Offer, RewardBase? Reward) FindPaidOffer(OfferIapsBase paid)
    {
        var all = config.collections.offersBases;
        if (all.GetById(pursharingOfferBaseId) is { } pending
            && Array.Find(pending.rewardBaseArray, reward => reward.userType == pursharingRewardBaseUserType) is { } marked
            && marked.offerIap == paid.iapTitle)
            return (pending, marked);

        var offer = all.Where(offer => offer.Reward?.offerIap == paid.iapTitle && !offers.purchasedOffers.Contains(offer.Id))
            .OrderByDescending(offers.IsActual).FirstOrDefault();
        return (offer, offer?.Reward);
    }

    private Reply<bool> BuyForCrystals(CurrencyAmount price, Action grant)
    {
        if (!SpendCrystals(price))
            return Failure.Unknown;
        grant();
        Save();
        return true;
    }

    private void ForgetPendingOffer()
    {
        pursharingOfferBaseId = 0;
        pursharingRewardBaseUserType = 0;
    }
}
