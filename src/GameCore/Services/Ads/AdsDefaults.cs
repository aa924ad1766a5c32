/*
 * Turns the parameters JSON into a lookup of distributions by country for each kind of ad, and
 * into one instance of each network module. AdsManager asks for the distributions of its country,
 * then passes the rewarded one to GetModulesForDistribution to learn which networks it may use.
 * The modules are built once with this object, so repeated calls return the same instances.
 */
using Tarrowind.Engine.Hosting;

namespace Tarrowind.Ads;

public sealed record AdsSettings(string NetworkAKey = "");

/// <summary>
/// The ads parameters file: which networks may show each kind of ad in each country, and a section for each network.
/// </summary>
public sealed class AdsDefaults(JSONNode node, AdsSettings settings, Stage stage)
{
    private const string DefaultCountry = "default";

    private readonly Dictionary<string, Distribution> rewardedDistributionByCountry = Read(node["rewarded_distribution"]);
    private readonly Dictionary<string, Distribution> interstitialDistributionByCountry = Read(node["interstitial_distribution"]);

    private readonly AdsNetModule[] modules =
    [
        new NetworkBAdsNetModule(node["network_b"]),
        new NetworkAAdsNetModule(node["network_a"], settings.NetworkAKey),
        new NetworkCAdsNetModule(node["network_c"]),
        new NetworkDAdsNetModule(node["network_d"]),
        new NetworkEAdsNetModule(node["network_e"]),
        new MediationModule(node[MediationModule.Key], stage),
        new NetworkFAdsNetModule(node["network_f"]),
    ];

    public Distribution? GetRewardedDistribution(string country) => Find(rewardedDistributionByCountry, country);

    public Distribution? GetInterstitialDistribution(string country) => Find(interstitialDistributionByCountry, country);

    /// <summary>
    /// A null distribution gives no modules, as comparing null with true is false. The filter is
    /// lazy, so Enabled is read when the caller enumerates.
    /// </summary>
    public IEnumerable<AdsNetModule> GetModulesForDistribution(Distribution? distribution) =>
        modules.Where(module => module.Enabled && distribution?.IsModuleAvailable(module.Name) == true);

    private static Dictionary<string, Distribution> Read(JSONNode countries)
    {
        // Ignores case, so "fr" finds "FR"; of two names that differ only in case, the later one
        // wins.
        var distributions = new Dictionary<string, Distribution>(StringComparer.OrdinalIgnoreCase);
        foreach (var country in countries.Names)
            distributions[country] = new Distribution(countries[country]);
        return distributions;
    }

    /// <summary>
    /// A country without its own entry gets the one named "default"; if that is missing too, the
    /// result is null.
    /// </summary>
    private static Distribution? Find(Dictionary<string, Distribution> distributions, string country) =>
        distributions.GetValueOrDefault(country) ?? distributions.GetValueOrDefault(DefaultCountry);
}
