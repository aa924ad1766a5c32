namespace Tarrowind.Utils;

public static class AmountHelper
{
    /// <summary>As players read it: 12.5, 999, 1.23k.</summary>
    public static string ToPrettyString(double amount) => amount < 1000 ? $"{amount:0.#}" : AmountUtils.ToPrettyString(amount);
}
