/*
 * Keeps one balance as an IProtectedVariable and swaps in a new value at each change. Adding and
 * spending first refuse negative amounts, then change the balance, then report through the manager
 * if alwaysSendAnalytics is set; replacing skips the refusal. The type argument of each call is
 * merely cast to, so callers must know which type the balance has.
 */
using Details = System.Collections.Generic.IReadOnlyDictionary<string, object?>;

namespace Tarrowind.GameCore.Backend.Purchases;

/// <summary>The player's balance of one currency. All amounts must have the same type as the initial value.</summary>
public sealed class ShopCurrency
{
    private readonly VornShoppingManager manager;
    private readonly string nameForAnalytics;
    private readonly bool alwaysSendAnalytics;
    private IProtectedVariable value;

    internal ShopCurrency(
        VornShoppingManager manager, IProtectedVariable value, string nameForAnalytics, bool alwaysSendAnalytics)
    {
        this.manager = manager;
        this.value = value;
        this.nameForAnalytics = nameForAnalytics;
        this.alwaysSendAnalytics = alwaysSendAnalytics;
    }

    /// <summary>
    /// Throws an InvalidCastException if the balance is not a T.
    /// </summary>
    public T GetValue<T>() where T : IProtectedVariable => (T)value;

    /// <returns>The new balance. A negative amount changes nothing and returns the type's default.</returns>
    public T? AddValue<T>(T amount, Details? additionalInformation = null) where T : IProtectedVariable
    {
        if (IsRefused(amount))
            return default;
        // Kept for the event, which reports the balance before the change: adding 20 to 100
        // reports 100 and 20, not 120.
        var old = value;
        value = value.AddValue(amount);
        if (alwaysSendAnalytics)
            manager.SendAddCurrencyEvent(nameForAnalytics, old.ToValueString(), amount.ToValueString(), additionalInformation);
        return (T)value;
    }

    /// <summary>Reduces the balance. The caller must check that there is enough.</summary>
    /// <inheritdoc cref="AddValue"/>
    public T? SpendValue<T>(T amount, Details? additionalInformation = null) where T : IProtectedVariable
    {
        // A refusal leaves before the balance and the analytics are touched. For a struct T the
        // returned default looks like a real balance.
        if (IsRefused(amount))
            return default;
        var old = value;
        value = value.SpendValue(amount);
        if (alwaysSendAnalytics)
            manager.SendSpendCurrencyEvent(
                nameForAnalytics, old.ToValueString("N0"), amount.ToValueString("N0"), additionalInformation);
        return (T)value;
    }

    /// <summary>
    /// Sets the balance outright, even to a negative one. Later calls must use a type that fits the
    /// new value.
    /// </summary>
    public T ReplaceValue<T>(T newValue, Details? additionalInformation = null) where T : IProtectedVariable
    {
        var old = value;
        value = newValue;
        if (alwaysSendAnalytics)
            manager.SendReplaceCurrencyEvent(nameForAnalytics, old.ToValueString(), value.ToValueString(), additionalInformation);
        return newValue;
    }

    public string ToValueString() => value.ToValueString();

    public string ToValueString(string format) => value.ToValueString(format);

    /// <summary>The balance as saves store it.</summary>
    public override string? ToString() => value.ToString();

    private static bool IsRefused(IProtectedVariable amount)
    {
        if (amount.IsNegative)
            Logger.Warning(nameof(VornShoppingManager), "Negative value");
        return amount.IsNegative;
    }
}
