/*
 * Reads special offers: the conditions that trigger each one, its look, and the rewards it holds.
 * The OffersBase constructor takes the conditions from the trigger object and the rest from the
 * offer itself, building a RewardBase for each entry of the reward array. Reward then picks the
 * one to show by its userType, and offerIap in that reward names the store product. OfferDefaults
 * holds separate settings from the same configuration, which OffersBase doesn't apply itself.
 */
namespace Tarrowind.Bulwarth.Configuration.Base;

/// <summary>
/// The numbers are the values of the file's type field, which OffersBase casts directly, so
/// renumbering a member changes how existing offers are read.
/// </summary>
public enum OfferType
{
    Mixed = 1,
    SubWithBonus = 2,
    SubOnFewMonthNow = 3,
    SubOnPeriod = 4,
    SubRenew = 5,
    SubWithTrial = 6,
    TowerSkin = 7,
    UnitSkin = 8,
    SubByCrystals = 9,
}

/// <summary>A special offer for a limited time, and what makes it appear.</summary>
public sealed class OffersBase : BaseEntity
{
    public readonly int[]? winWaveList, defeatWaveList;

    /// <summary>How many battles the player must have lost or left since the last victory.</summary>
    public readonly int defeatToUnlock;

    public readonly int sessionStart;
    public readonly int waveStart;

    /// <summary>The offer's start and end as given in the file. Both are empty if either is missing.</summary>
    public readonly string startDateTime = "", endDateTime = "";

    public readonly bool versusEventStart;
    public readonly long afterSubRenewCloseTimer;
    public readonly float timeBetweenOffer;
    public readonly int afterDaysOfPlay;
    public readonly string[] regions;
    public readonly OfferType type;

    /// <summary>Duration in minutes.</summary>
    public readonly long time;

    public readonly RewardBase[] rewardBaseArray;
    public readonly RewardBase? rewardBaseToAddInShop;

    /// <summary>Keys of texts.</summary>
    public readonly string name, description;

    public readonly bool removeAfterClose;
    public readonly int backgroundIndex, mainImageIndex, animationIndex;
    public readonly int alternativeOffer;
    public readonly CurrencyAmount crytalsPrice;
    public readonly bool onlyIos;

    /// <summary>Percent that the player saves.</summary>
    public readonly int profit;

    public OffersBase(ConfigNode json) : base(json)
    {
        // A missing trigger is noted as a fault, but reading goes on: indexing a missing node
        // returns that same node, so the fields below take their fallbacks.
        var trigger = json["trigger"].Record();
        winWaveList = Waves(trigger["win_wave_list"]);
        defeatWaveList = Waves(trigger["defeat_wave_list"]);
        if (trigger["start_date_time"].Exists && trigger["end_date_time"].Exists)
        {
            startDateTime = trigger["start_date_time"].Text();
            endDateTime = trigger["end_date_time"].Text();
        }

        sessionStart = trigger["session_start"].Int(0);
        defeatToUnlock = trigger["defeat_to_unlock"].Int(0);
        waveStart = trigger["wave_start"].Int(0);
        timeBetweenOffer = trigger["time_between_offer"].Int(0);
        afterDaysOfPlay = trigger["after_days_of_play"].Int(0);
        versusEventStart = trigger["versus_event_start"].Bool(false);
        afterSubRenewCloseTimer = trigger["after_sub_renew_close_timer"].Int(0);

        regions = json["regions"].Array(region => region.Text());
        removeAfterClose = json["remove_after_close"].Bool(false);
        type = (OfferType)json["type"].Int();
        // Required, unlike most settings around it. A fraction is rounded, halves to the even
        // number: 2.5 gives 2 and 3.5 gives 4.
        time = json["time"].Long();
        rewardBaseArray = json["reward"].Array(reward => new RewardBase(reward));
        // Every field of RewardBase has a fallback, so a missing node would turn into an empty
        // reward without a fault. The check yields null instead.
        rewardBaseToAddInShop = json["reward_to_add_in_shop"].Exists ? new RewardBase(json["reward_to_add_in_shop"]) : null;
        name = json["name"].Text();
        description = json["desc"].Text();
        mainImageIndex = json["image_icon"].Int(0);
        backgroundIndex = json["image_bg"].Int(0);
        animationIndex = json["spine_index"].Int(0);
        alternativeOffer = json["alternative_offer"].Int(0);
        profit = json["profit"].Int(0);
        crytalsPrice = json["crytals_price"].Double(0);
        onlyIos = json["only_ios"].Bool(false);
    }

    /// <summary>The reward that is shown and sold.</summary>
    public RewardBase? Reward => Array.Find(rewardBaseArray, static reward => reward.userType == 0);

    /// <summary>
    /// Null means that the file has no list, while an empty list gives an empty array, so users of
    /// winWaveList and defeatWaveList must handle both.
    /// </summary>
    private static int[]? Waves(ConfigNode json) => json.Exists ? json.Array(wave => wave.Int()) : null;
}

public sealed class RewardBase(ConfigNode json)
{
    /// <summary>
    /// A reward without this field counts as 0, the value that OffersBase.Reward looks for. The
    /// first match wins: with user types 1, 0, 0 it returns the second reward, and with none at 0
    /// it returns null.
    /// </summary>
    public readonly int userType = json["user_type"].Int(0);

    /// <summary>The <see cref="OfferIapsBase.iapTitle"/> of the product to pay for.</summary>
    public readonly string offerIap = json["offer_iap"].Text("");

    public readonly CurrencyAmount crystals = json["crystals"].Double(0);

    /// <summary>Minutes.</summary>
    public readonly long immortalTime = json["immortal"].Long(0);

    /// <summary>
    /// The fallback covers only a missing list. A value that isn't an array also reads as empty,
    /// but is noted as a fault.
    /// </summary>
    public readonly Artifact[] artifacts = json["artifact_list"].Array(artifact => new Artifact(artifact), []);
    public readonly Booster[] boosters = json["booster_list"].Array(booster => new Booster(booster), []);

    /// <summary>Gold, as a multiple of the next wave's reward.</summary>
    public readonly float goldFactor = json["gold_factor"].Float(0);

    public sealed class Artifact(ConfigNode json)
    {
        public readonly int id = json["id"].Int();
    }

    public sealed class Booster(ConfigNode json)
    {
        public readonly int id = json["id"].Int();
        /// <summary>
        /// The list may be left out, but a listed booster needs both numbers: a missing amount is
        /// noted as a fault and read as 0.
        /// </summary>
        public readonly int count = json["amount"].Int();
    }
}

/// <summary>
/// Each setting is required here, whereas an offer that omits its own defeat_to_unlock, image_icon
/// or image_bg reads 0 without a fault.
/// </summary>
public sealed class OfferDefaults(ConfigNode json)
{
    public readonly int defaultDefeatToUnlock = json["default_defeat_to_unlock"].Int(),
        defaultImageIcon = json["default_image_icon"].Int(),
        defaultImageBg = json["default_image_bg"].Int();

    public readonly bool useSureToCloseAlert = json["use_sure_to_close_alert"].Bool();
}
