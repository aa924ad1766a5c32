namespace Tarrowind.Ads;

/// <summary>
/// Which networks may show one kind of ad in one country. Networks with a negative priority are excluded. Those with 10000 or
/// more come first. The others follow in a random order, weighted by priority.
/// </summary>
public sealed class Distribution
{
    public const int MaxSupportedAdsCount = 7;
    public const float ForcedAdsStartPriority = 10000;

    private static readonly string[] adsNames =
        ["network_a", "network_b", "network_c", "network_d", "network_e", MediationModule.Key, "network_f"];

    private readonly float[] adsPriorities, adsWeightBuffer = new float[MaxSupportedAdsCount];
    private readonly int[] adsOrderBuffer = new int[MaxSupportedAdsCount];

    // Separate from the game's generator: buttons use this one in every frame, and that mustn't affect a battle.
    private readonly Random random = new();

    public Distribution(JSONNode node)
    {
        adsPriorities = [.. adsNames.Select(name => node[name].GetFloatOrDefault(-1))];
        NormalizePriorities();
    }

    public bool IsModuleAvailable(string name) => Array.IndexOf(adsNames, name) is >= 0 and var slot && adsPriorities[slot] >= 0;

    /// <summary>Fills the list with the networks in a new random order, best first. Allocates nothing.</summary>
    public void PrioritizeAds(List<string> nameBuffer)
    {
        for (var slot = 0; slot < MaxSupportedAdsCount; slot++)
        {
            adsOrderBuffer[slot] = slot;
            adsWeightBuffer[slot] = adsPriorities[slot] * (IsDrawn(adsPriorities[slot]) ? random.NextSingle() : 1);
        }

        // Ascending. Sorts so few by insertion, which keeps equal weights in the order of their slots.
        Array.Sort(adsWeightBuffer, adsOrderBuffer);

        nameBuffer.Clear();
        for (var place = MaxSupportedAdsCount - 1; place >= 0 && adsWeightBuffer[place] >= 0; place--)
            nameBuffer.Add(adsNames[adsOrderBuffer[place]]);
    }

    private static bool IsDrawn(float priority) => priority is >= 0 and < ForcedAdsStartPriority;

    private void NormalizePriorities()
    {
        var largest = adsPriorities.Where(IsDrawn).DefaultIfEmpty().Max();
        for (var slot = 0; slot < MaxSupportedAdsCount && largest > 0; slot++)
            if (IsDrawn(adsPriorities[slot]))
                adsPriorities[slot] /= largest;
    }
}
