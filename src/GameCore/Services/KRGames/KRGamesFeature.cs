/*
 * Offers the studio's other games with their icons, and remembers when each icon was last
 * downloaded. Load fetches the list of games once and shares the result; LoadBanner decides from
 * the remembered time whether the icon's saved file is too old, and leaves the loading to
 * GameIconsLoader. The loader's Downloaded event writes the new time back, and the save carries
 * these times from one run to the next. Prepare has to run before LoadBanner, which reads the
 * update interval from the core defaults.
 */
using System.Text;
using Tarrowind.GameCore.Networking;
using Tarrowind.GameCore.Ui.Settings;

namespace Tarrowind.GameCore.Services.KRGames;

public sealed record KRGamesFeatureConfig : FeatureConfig
{
    public string DataUrl { get; init; } = "/banners/list";

    /// <summary>Time-out for downloading the list of games, not an icon. In seconds.</summary>
    public int TimeoutLoadIcon { get; init; } = 5;
}

/// <summary>The studio's other games. The list is downloaded when first needed, with up to three attempts per run.</summary>
public sealed class KRGamesFeature : Feature, IOtherGames, ICoreSaveable
{
    public const int MaxTryCount = 3;

    private const string UpdatesKey = "bnrstmupdt", IdKey = "id", TimeKey = "time";

    private readonly KRGamesFeatureConfig config;
    private readonly Deployment deployment;
    private readonly GCBehaviour root;
    private readonly GameIconsLoader iconsLoader;

    /// <summary>Unix time of each icon's last download, by banner.</summary>
    private readonly Dictionary<int, long> bannersUpdateTime = [];

    private CoreDefaultsFeature core = null!;
    private Task<Reply<IReadOnlyList<OtherGame>>>? banners;

    public KRGamesFeature(KRGamesFeatureConfig config, Deployment deployment, GCBehaviour root)
        : base(FeatureDependencyType.KRGames, "KRGames Feature")
    {
        this.config = config;
        this.deployment = deployment;
        this.root = root;
        iconsLoader = new GameIconsLoader(root, deployment);
        // Raised after a successful download, not when an icon comes from memory or disk. A failed
        // download therefore leaves the old time, and the icon stays stale for the next call.
        iconsLoader.Downloaded += banner => bannersUpdateTime[banner.BannerId] = Now;
    }

    public override IReadOnlyList<FeatureDependencyType> DependencyMask { get; } = [FeatureDependencyType.CoreDefaults];

    public string SaveKey => "krgames";

    private long Now => root.Stage.Platform.Date.GetUtcNow().ToUnixTimeSeconds();

    /// <summary>
    /// Keeps the task, not its result, so callers that arrive during the download share it. A
    /// failure is kept too: later calls get it without a new attempt.
    /// </summary>
    public Task<Reply<IReadOnlyList<OtherGame>>> Load() => banners ??= Download();

    public async Task<Reply<Sprite>> LoadBanner(BannerData? bannerData)
    {
        if (bannerData == null)
            return Failure.Unknown;
        // A date in the future would keep the icon for too long.
        if (bannersUpdateTime.GetValueOrDefault(bannerData.BannerId) > Now)
            bannersUpdateTime[bannerData.BannerId] = Now;
        // With a last download at 1000 and an interval of 600, the icon is fresh at 1600 and stale
        // from 1601. A banner without an entry counts as downloaded at 0, so it's normally stale.
        var isStale = bannersUpdateTime.GetValueOrDefault(bannerData.BannerId) + core.TimeBetweenKRGamesIconUpdates < Now;
        return await iconsLoader.LoadIcon(bannerData, isStale);
    }

    public JSONNode GenerateSaveData()
    {
        var data = JSONNode.Object();
        if (bannersUpdateTime.Count > 0)
            data[UpdatesKey] = JSONNode.Array(bannersUpdateTime.Select(static update =>
                JSONNode.Of((IdKey, update.Key), (TimeKey, update.Value))));
        return data;
    }

    /// <summary>
    /// Entries are merged by banner id: a saved time replaces one already held, and the last of any
    /// duplicates wins.
    /// </summary>
    public void PrepareFromSave(JSONNode saveData)
    {
        foreach (var entry in saveData[UpdatesKey])
            bannersUpdateTime[entry[IdKey].AsInt()] = entry[TimeKey].AsLong();
    }

    /// <summary>
    /// A game that isn't a BannerData becomes null here, which LoadBanner answers with a failure.
    /// </summary>
    Task<Reply<Sprite>> IOtherGames.LoadIcon(OtherGame game) => LoadBanner(game as BannerData);

    protected override Task<Reply<Null>> Prepare(FeaturesInitOptions initOptions, IFeatureStorage featureStorage)
    {
        core = featureStorage.CoreDefaults();
        return Ready;
    }

    private async Task<Reply<IReadOnlyList<OtherGame>>> Download()
    {
        // Starts as a failure so that the loop makes its first attempt. Attempts follow each other
        // without a pause, so with the default time-out of 5 seconds three of them can take about
        // 15.
        Reply<byte[]> reply = Failure.Unknown;
        for (var tryCount = 0; tryCount < MaxTryCount && !reply.Succeeded; tryCount++)
            reply = await new NetworkBytesRequest(deployment.Resolve(config.DataUrl)) { RequestTimeout = config.TimeoutLoadIcon }
                .Send(root);
        // Parsing comes after the loop, so an answer that arrives but can't be read doesn't lead
        // to another attempt.
        return reply.Select(Read);
    }

    private IReadOnlyList<OtherGame> Read(byte[] answer)
    {
        JSONNode.TryParse(Encoding.UTF8.GetString(answer), out var list);
        return [.. list["response"]["banners"].Select(banner => new BannerData(banner, root.Stage.Platform.Preferences))];
    }
}
