using Tarrowind.GameCore.Backend.Purchases;
using Tarrowind.Tower.Model.Core;

namespace Tarrowind.Bulwarth.World.Shopping;

/// <summary>The player's gold, crystals and subscription, and the prices and contents of packs and offers.</summary>
public sealed partial class ShoppingManager(
    ShoppingState state, OffersState offers, GameConfiguration config, IBattleSaveState battles,
    LivesManager lives, ArtifactManager artifacts, AnalyticsManager analytics, ISaveProvider saves) : VornShoppingManager(saves)
{
    internal const string Key = "shopping", CrystalsKey = "crystals", MoneyKey = "money";

    private const string SubscriptionKey = "subscription";
    private const string PendingOfferKey = "pursharing_offer_base_id", PendingUserTypeKey = "pursharing_reward_base_user_type";
    private const int CrystalsId = 1, GoldId = 2;

    private readonly ISaveProvider saves = saves;

    public IShoppingState State => state;

    private ShopCurrency Gold => state.money!;

    private ShopCurrency Crystals => state.crystals!;

    public void Initialize()
    {
        saves.AddSaveable(this);
        var saved = saves.GetSaveDataByKey(Key)?.Data ?? JSONNode.Object();
        state.crystals = CreateCurrency(CrystalsId, Read(saved, CrystalsKey), "crystals", alwaysSendAnalytics: true, isHard: true);
        state.money = CreateCurrency(GoldId, Read(saved, MoneyKey), "gold", alwaysSendAnalytics: false, isHard: false);
        state.IsHaveSubscription = saved[SubscriptionKey].AsBool();
        pursharingOfferBaseId = saved[PendingOfferKey].AsInt();
        pursharingRewardBaseUserType = saved[PendingUserTypeKey].AsInt();
    }

    /// <summary>
    /// Connects to the platform's store. Call after all managers are initialized: a purchase of the last run may be granted at
    /// once.
    /// </summary>
    public void PostInit(ShopServices? services) =>
        Init([.. ShopItems.Concat<VornShopItem>(OfferIapsBases).Where(static item => item.IapName.Length > 0)], services);

    /// <summary>Ignores amounts of zero or less.</summary>
    public void AddMoney(CurrencyAmount amount) => Add(Gold, amount);

    /// <inheritdoc cref="AddMoney"/>
    public void AddCrystals(CurrencyAmount amount) => Add(Crystals, amount);

    public bool IsEnoughMoney(CurrencyAmount amount) => amount <= state.Money;

    public bool IsEnoughCrystals(CurrencyAmount amount) => amount <= state.Crystals;

    /// <returns>False if the player has too little; then nothing is taken.</returns>
    public bool SpendMoney(CurrencyAmount amount) => Spend(Gold, amount);

    /// <inheritdoc cref="SpendMoney"/>
    public bool SpendCrystals(CurrencyAmount amount) => Spend(Crystals, amount);

    /// <summary>The gold for winning the next new wave. Packs and offers sell multiples of it.</summary>
    public CurrencyAmount CalculateGoldWave() => config.collections.waves.At(battles.Wave).winReward.money;

    public CurrencyAmount CalculateGoldForPack(ShopItem item) => CalculateGoldWave() * item.factor;

    /// <summary>Adds the gold and crystals of a bonus code.</summary>
    public void AddBasicParameters(JSONNode data, BonusCodeInfo codeInfo)
    {
        AddMoney(data["gold"].AsDouble());
        AddCrystals(data["crystals"].AsDouble());
        codeInfo.hardCurrency = Math.Max(0, data["crystals"].AsDouble());
        codeInfo.hasOtherContent |= data.Has("gold");
    }

    public void Save() => saves.Save(SavePriority.Default);

    public override SaveData ToSaveData()
    {
        var data = JSONNode.Object();
        data[SubscriptionKey] = state.IsHaveSubscription;
        data[CrystalsKey] = Crystals.ToString();
        data[MoneyKey] = Gold.ToString();
        data[PendingOfferKey] = pursharingOfferBaseId;
        data[PendingUserTypeKey] = pursharingRewardBaseUserType;
        return new SaveData(Key, data);
    }

    private static void Add(ShopCurrency currency, double amount)
    {
        if (amount > 0 && double.IsFinite(amount))
            currency.AddValue<PDouble>(amount);
    }

    private static bool Spend(ShopCurrency currency, double amount)
    {
        if (!(amount <= currency.GetValue<PDouble>().Value))
            return false;
        currency.SpendValue<PDouble>(amount);
        return true;
    }

    /// <summary>Reads a balance. Impossible ones (infinite, not a number, negative) become 0.</summary>
    internal static PDouble Read(JSONNode saved, string key) =>
        PDouble.TryParse(saved[key].Text, out var amount) && amount.Value is > 0 and <= double.MaxValue ? amount.Value : 0;
}
