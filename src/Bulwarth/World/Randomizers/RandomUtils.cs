namespace Tarrowind.Bulwarth.Common.Utilities;

/// <summary>Weighted random choices. Weights needn't add up to 1. The same seed gives the same choices.</summary>
public static class RandomUtils
{
    /// <returns>-1 when there is nothing to choose from.</returns>
    public static int GetRandomIndexFromProbabilityArray(IReadOnlyList<float>? probabilities, IRandomizer random) =>
        probabilities is { Count: > 0 } ? IndexAt(probabilities, (float)random.NormalizedRange) : -1;

    public static T? GetRandomItem<T>(IReadOnlyList<T>? items, Func<T, float> weight, IRandomizer random) where T : class =>
        items is { Count: > 0 } ? items[GetRandomIndexFromProbabilityArray([.. items.Select(weight)], random)] : null;

    /// <returns>-1 when there is nothing to choose from.</returns>
    public static int GetRandomKeyFromPorbabilityMap(IReadOnlyDictionary<int, float>? probabilities, IRandomizer random) =>
        probabilities is { Count: > 0 }
            ? probabilities.ElementAt(GetRandomIndexFromProbabilityArray([.. probabilities.Values], random)).Key
            : -1;

    /// <param name="draw">From 0 to 1.</param>
    private static int IndexAt(IReadOnlyList<float> weights, float draw)
    {
        var left = weights.Sum() * draw;
        var last = 0;
        for (var i = 0; i < weights.Count; i++)
        {
            left -= weights[i];
            if (left < 0)
                return i;
            if (weights[i] > 0)
                last = i;
        }

        // Reached through rounding errors, or if all weights are 0.
        return last;
    }
}
