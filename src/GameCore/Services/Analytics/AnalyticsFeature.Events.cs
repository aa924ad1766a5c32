/*
 * Builds the events about purchases, currencies, saves, the shop and declined ads. The public
 * methods choose a name and values, Describe and ReportCurrency supply what several events share,
 * and Report merges it all into one dictionary for SendEvent. The basic parameters go in first,
 * then the event's values, then the caller's extras, and the first value of a key wins. A purchase
 * may also be reported as revenue to ProfileAnalytics, outside that path.
 */
using System.Globalization;
using Tarrowind.GameCore.Backend.Purchases;
using Tarrowind.Vorn;
using Extras = System.Collections.Generic.IReadOnlyDictionary<string, object?>;

namespace Tarrowind.GameCore.Features.Analytics;

/// <summary>The framework's own events. Reports rely on these names, misspelt ones included.</summary>
public sealed partial class AnalyticsFeature : IShopAnalytics
{
    public void Purchase(string productId, double amount, string? currentHardCurrency, string typeOfPurchaser,
        Extras? additionalInformation, VornShopItem shopItem, PurchaseAnswer answer)
    {
        // Null if the answer isn't an Android one. Receipt, signature and transaction ID are then
        // sent as null, and no revenue is reported.
        var paid = answer as AndroidPurchaseAnswer;
        // Sandbox purchases get a name of their own, which keeps them out of the real purchase
        // event. The amount is sent twice, as text that doesn't depend on the device's culture and
        // as a number under the cloud service's value parameter.
        Report(answer.isSandbox ? "test_purchase" : AnalyticsKeys.Purchase,
        [
            ("product_id", productId), ("amount", amount.ToString(CultureInfo.InvariantCulture)), ("day", Day),
            ("id_in_config", shopItem.id), ("session", Session), ("current_hard_currency", currentHardCurrency),
            ("type_of_purchaser", typeOfPurchaser), ("dollar_equivalent", shopItem.DollarEquivalent),
            (CloudAnalytics.ValueParameter, amount), (CloudAnalytics.CurrencyParameter, "USD"),
            ("receipt", paid?.responseData), ("signature", paid?.signature), ("transactionId", paid?.transactionId),
        ], additionalInformation);
        // The pattern also rules out null, so paid can be used below.
        if (paid is { isSandbox: false } && IsInitialized)
            Service<ProfileAnalytics>()?.ReportRevenue(amount, shopItem.IapName, paid.responseData, paid.signature);
    }

    /// <summary>
    /// The error text serves as a key with the receipt beneath it: "declined" gives { declined: {
    /// receipt: ... } }. A null text is replaced, as a dictionary doesn't accept a null key.
    /// </summary>
    public void PurchaseFailed(VornShopItem? shopItem, FailCode errorCode, string? errorMessage, string? receipt) =>
        Report("purchase_failed",
        [
            .. Describe(shopItem), ("errorCode", errorCode.ToString()),
            ("errorMessage", Map(errorMessage ?? "", Map("receipt", receipt))),
        ]);

    public void PurchaseSucceded(VornShopItem? shopItem) => Report("purchase_succeded", Describe(shopItem));

    /// <summary>
    /// The day itself is the key: day "3" with amount "250" gives { 3: { amount: 250 } }.
    /// </summary>
    public void DayHardCurrency(string day, string? amount) => Report("day_hard_currency", [(day, Map("amount", amount))]);

    public void AddCurrency(string name, string currentAmountCurrency, string addAmountCurrency, Extras? additionalInformation) =>
        ReportCurrency("add", name, currentAmountCurrency, ("add_amount_currency", addAmountCurrency), additionalInformation);

    public void SpendCurrency(
        string name, string currentAmountCurrency, string spendAmountCurrency, Extras? additionalInformation) =>
        ReportCurrency(
            "spend", name, currentAmountCurrency, ("spend_amount_currency", spendAmountCurrency), additionalInformation);

    public void ReplaceCurrency(
        string name, string currentAmountCurrency, string newAmountCurrency, Extras? additionalInformation) =>
        ReportCurrency("replace", name, currentAmountCurrency, ("new_amount_currency", newAmountCurrency), additionalInformation);

    /// <summary>
    /// The choice is carried by the key alone; its value is null.
    /// </summary>
    public void ReportSelectedSave(bool cloudSaveIsSelect) =>
        Report("choose_save_alert", [(cloudSaveIsSelect ? "cloud_choosen" : "local_choosen", null)]);

    public void ReportShopOpened() => Report("open_shop", []);

    public void ReportPostInstall() => Report(AnalyticsKeys.PostInstall, []);

    public void AdsRewNo5SecLonger() => Report("ads_rew_no_5_sec_longer", [("country", Country)]);

    public void AdsRewNoNotWait() => Report("ads_rew_no_not_wait", [("country", Country)]);

    private static Dictionary<string, object?> Map(string key, object? value) => new() { [key] = value };

    /// <summary>
    /// Without an item the same four keys are sent, with null for the two IDs.
    /// </summary>
    private (string, object?)[] Describe(VornShopItem? shopItem) =>
        [("product_id", shopItem?.IapName), ("id_in_config", shopItem?.id), ("day", Day), ("session", Session)];

    /// <summary>
    /// The currency's name becomes part of the event's name: "add" and "gems" give
    /// add_gems_currency.
    /// </summary>
    private void ReportCurrency(string verb, string name, string current, (string, object?) change, Extras? extras) =>
        Report($"{verb}_{name}_currency",
            [("day", Day), ("session", Session), ("current_amount_currency", current), change], extras);

    /// <param name="extras">Added last, without replacing any value.</param>
    private void Report(string name, ReadOnlySpan<(string Key, object? Value)> values, Extras? extras = null)
    {
        var parameters = CreateDictionaryParameters(addBasicParameters: true);
        // TryAdd skips a key that is already there, where Add would throw. A value listed by an
        // event therefore has no effect if the basic parameters contain the same key.
        foreach (var (key, value) in values)
            parameters.TryAdd(key, value);
        foreach (var (key, value) in extras ?? new Dictionary<string, object?>())
            parameters.TryAdd(key, value);
        SendEvent(name, parameters);
    }
}
