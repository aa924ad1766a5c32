/*
 * Each public method turns one thing the player did into a nested map, which the two Send
 * overloads merge with the analytics feature's basic parameters and pass on as an event.
 * Initialize registers this object with the save provider and restores the attempts and tutorial
 * keys, which ToSaveData writes out again. Connect supplies the features separately; without it
 * events are dropped, not queued, while that saved state still changes. The attempt count is also
 * read elsewhere, as by the fortune wheel's reminder.
 */
using System.Globalization;
using Tarrowind.GameCore.Features.Analytics;
using Tarrowind.GameCore.Features.Localization;
using Tarrowind.GameCore.Features.Vorn;
using Tarrowind.Vorn;
using Map = System.Collections.Generic.Dictionary<string, object?>;

namespace Tarrowind.Bulwarth.World.Ads;

public enum BattleResult
{
    Win = 0,
    Lose = 1,
    Quit = 2,
}

/// <summary>
/// Reports the game's own events, and counts attempts since the last victory, which some hints and offers depend on.
/// </summary>
public sealed class AnalyticsManager(
    IBattleSaveState battles, IShoppingState shopping, UpgradingManager upgrades, ISaveProvider saves) : ISaveable
{
    /// <summary>
    /// ToSaveData writes under these names and Initialize reads them back, so renaming one loses
    /// what players have stored: the attempts, for example, would start again at 1.
    /// </summary>
    private const string SaveKey = "analytics", TutorialKeysKey = "used_tutorial_keys", AttemptsKey = "attempts";

    private readonly List<string> usedTutorialKeys = [];
    /// <summary>
    /// Null until Connect, which is what makes Send drop events.
    /// </summary>
    private AnalyticsFeature? analyticsFeature;
    private LocalizationFeature? localization;
    private VornFeature? vorn;

    /// <summary>Attempts since the last victory, counting the upcoming one.</summary>
    public int AttemptsToWin { get; private set; } = 1;

    private string? Day => analyticsFeature?.Day;

    private long? Session => analyticsFeature?.SessionsCount;

    private string Purchaser => (vorn?.GetPurchaserType() ?? PurchaserType.NEWBIE).ToString();

    /// <summary>
    /// Sent as formatted text, not as a number.
    /// </summary>
    private string Crystals => AmountUtils.ToPrettyString(shopping.Crystals, useDefaultMultipliers: true);

    /// <summary>The castle's id plus 1, which is how the upgrade events count castles.</summary>
    private string CastleKey => Text(battles.Castle + 1);

    public void Initialize()
    {
        saves.AddSaveable(this);
        var data = saves.GetSaveDataByKey(SaveKey)?.Data ?? JSONNode.Object();
        usedTutorialKeys.AddRange(data[TutorialKeysKey].Select(static key => key.Text!));
        AttemptsToWin = data[AttemptsKey].GetIntOrDefault(1);
    }

    /// <summary>Begins to send events. Until then, as in simulated games, attempts are only counted.</summary>
    public void Connect(IFeatureStorage features)
    {
        analyticsFeature = features.Analytics();
        localization = features.Localization();
        vorn = features.Vorn();
    }

    public void WaveStarted(long wave, IEnumerable<BoosterType>? boosters)
    {
        // Repeated boosters are merged first, since ToDictionary throws on a duplicate key.
        // Boosters numbered 2, 2 and 5 give "with_booster": {"2": 1, "5": 1}; null and an empty
        // list both give the plain text "without_booster".
        var used = (boosters ?? []).Distinct().ToDictionary(static booster => Text((int)booster), static object? (_) => 1);
        Send("start_wave", Text(wave), used.Count == 0 ? "without_booster" : new Map { ["with_booster"] = used });
    }

    /// <param name="hp">Remaining health: the wall's after a victory, all enemies' after a defeat.</param>
    public void WaveEnded(BattleResult result, int waveId, float hp)
    {
        // Built before the count below changes, so "win" includes the winning attempt itself.
        var outcome = result switch
        {
            BattleResult.Win => new Map { ["win"] = AttemptsToWin, ["upgrades"] = UpgradesText(), ["hp"] = hp },
            BattleResult.Lose => new Map { ["lose"] = null, ["upgrades"] = UpgradesText(), ["hp"] = hp },
            _ => new Map { ["quit"] = null },
        };
        // Takes the feature's Session, whereas the Session property of this class, used by most
        // other events, holds its SessionsCount.
        outcome["session"] = analyticsFeature?.Session;
        outcome["day"] = Day;
        // Quitting costs an attempt just as a defeat does. From 1, a defeat and a quit raise the
        // count to 3; a victory then reports 3 and resets it to 1.
        AttemptsToWin = result == BattleResult.Win ? 1 : AttemptsToWin + 1;
        Send("completed_wave", $"wave_{Text(waveId)}", outcome);
    }

    public void SpinRoulette(bool isForCrystals, string reward, long wave) =>
        Send("fortune_wheel", isForCrystals ? "spin_for_crystals" : "spin_for_free",
            new Map { ["reward"] = reward, ["day"] = Day, ["session"] = Session, ["wave"] = wave });

    /// <param name="equivalent">The price in dollars.</param>
    public void Purchased(int shopId, string sku, double equivalent) => Send("purchase_custom", new Map
    {
        ["type_of_purchaser"] = Purchaser, ["wave"] = battles.Wave, ["day"] = Day, ["session"] = Session,
        ["shop_id"] = Text(shopId),
        ["product_id"] = sku, ["amount"] = Text(equivalent), ["current_crystal_currency"] = Crystals,
    });

    public void ShopOpened() => analyticsFeature?.ReportShopOpened();

    public void BuyBoosters(int boosterId) => Send("buy_boosters", Text(boosterId), Buyer());

    public void BuyGold(int identifier) => Send("buy_gold", Text(identifier), Buyer());

    public void BuySubscription() => Send("buy_subs", "buy_subs", Buyer());

    public void BuyLife(bool isForCrystals) => Send("buy_life", isForCrystals ? "crystals" : "ads", Moment());

    /// <summary>
    /// Sends the id unchanged, unlike CastleKey: castle 2 is "2" here but "3" in the upgrade
    /// events.
    /// </summary>
    public void OpenNewCastle(int castleId) =>
        Send("open_new_castle", Text(castleId), new Map { ["day"] = Day, ["session"] = Session });

    /// <summary>
    /// The fallback keeps the key from being null before Connect: Send builds its map before it
    /// checks for the feature, and a dictionary rejects a null key.
    /// </summary>
    public void SessionEnded(int loseLives) =>
        Send("session", analyticsFeature?.Session ?? "", new Map { ["day"] = Day, ["lose_lives"] = loseLives });

    public void UpgradeUnit(WallUnitType unitType, int level) => SendUpgrade("upgrades_units", unitType.ToString(), level);

    public void UpgradeProbabilityCriticalHitRateUnit(WallUnitType unitType, float level) =>
        SendUpgrade("upgrades_probability_critical_hit_unit", unitType.ToString(), level);

    public void UpgradeAllUnitProbabilityCriticalHitRate(int level) =>
        SendUpgrade("upgrades_probability_critical_hit_allUnits", CastleKey, level);

    public void UpgradeWall(int level) => SendUpgrade("upgrades_wall", CastleKey, level);

    /// <summary>The event doesn't include the perk's id.</summary>
    public void UpgradePerk(int perkId, int level) => SendUpgrade("perks_upgrade", CastleKey, level);

    /// <summary>Reports each key only once per save.</summary>
    public void TutorialStepCompleted(string key)
    {
        if (usedTutorialKeys.Contains(key))
            return;
        // Remembered even when nothing can be sent, so a step completed before Connect isn't
        // reported later.
        usedTutorialKeys.Add(key);
        // The language is fixed so that a step has the same name in the statistics whatever
        // language the player uses.
        Send("tutorial", localization?.Get(key, language: "Russian") ?? key, null);
    }

    public SaveData ToSaveData()
    {
        var data = JSONNode.Object();
        data[TutorialKeysKey] = JSONNode.Array(usedTutorialKeys.Select(static key => (JSONNode)key));
        data[AttemptsKey] = AttemptsToWin;
        return new SaveData(SaveKey, data);
    }

    /// <summary>
    /// The invariant culture keeps keys and amounts alike on all devices: 4.5 is never written as
    /// "4,5".
    /// </summary>
    private static string Text(IFormattable number) => number.ToString(null, CultureInfo.InvariantCulture);

    /// <summary>
    /// Unit levels are padded to two digits, perks and wall are not: levels 3, 12 and 0 with 4
    /// perks and wall 7 give "A03T12M00P4W7".
    /// </summary>
    private string UpgradesText()
    {
        var levels = upgrades.State.GetStorageByKey(battles.Castle);
        var perks = upgrades.GetWastedPerksInCastle(battles.Castle);
        return $"A{levels.ArcherLevel:D2}T{levels.ThrowerLevel:D2}M{levels.MagicianLevel:D2}P{perks}W{levels.WallLevel}";
    }

    private Map Moment() => new() { ["day"] = Day, ["session"] = Session, ["wave"] = battles.Wave };

    /// <summary>
    /// Crystals are read at the moment of the call, so it matters whether a purchase is reported
    /// before or after it is paid for.
    /// </summary>
    private Map Buyer() => new(Moment()) { ["current_crystal_currency"] = Crystals, ["type_of_purchaser"] = Purchaser };

    /// <summary>
    /// The level becomes a key of its own: wall level 4 in castle 2 is sent as {"3": {"4": {day,
    /// session, wave}}}.
    /// </summary>
    private void SendUpgrade(string name, string key, IFormattable level) =>
        Send(name, key, new Map { [Text(level)] = Moment() });

    private void Send(string name, string key, object? value) => Send(name, new Map { [key] = value });

    private void Send(string name, Map values)
    {
        if (analyticsFeature == null)
            return;
        var parameters = analyticsFeature.CreateDictionaryParameters(addBasicParameters: true);
        // Assigned by index, so an event's own value replaces a basic parameter of the same name
        // instead of throwing.
        foreach (var (key, value) in values)
            parameters[key] = value;
        analyticsFeature.SendEvent(name, parameters);
    }
}
