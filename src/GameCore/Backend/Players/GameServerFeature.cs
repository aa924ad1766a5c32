using Tarrowind.GameCore.Backend.Players;

namespace Tarrowind.GameServer;

public sealed record GameServerFeatureConfig : FeatureConfig
{
    /// <summary>The configuration file with the server's address.</summary>
    public string ParamsFileName { get; init; } = "gameserver_params.json";
}

/// <summary>Provides the connection to the server that stores the players' records.</summary>
/// <param name="owner">Requests are abandoned when it is destroyed.</param>
public sealed class GameServerFeature(GameServerFeatureConfig config, Deployment deployment, Behaviour owner)
    : Feature(FeatureDependencyType.GameServer, "GameServer Feature")
{
    /// <summary>Set once the feature has started.</summary>
    public ServerConnection Connection { get; private set; } = null!;

    public override IReadOnlyList<FeatureDependencyType> DependencyMask { get; } =
        [FeatureDependencyType.Vorn, FeatureDependencyType.VornFiles];

    /// <summary>Sets the game's players manager. Call it before the first command that reads or writes a player.</summary>
    public void Inject(PlayersManager playersManager) => Connection.Inject(playersManager);

    protected override Task<Reply<Null>> Prepare(FeaturesInitOptions initOptions, IFeatureStorage featureStorage)
    {
        var parameters = featureStorage.VornFiles().JsonByName(config.ParamsFileName);
        var server = deployment.Resolve(parameters["server"].TextOr(""));
        Connection = new ServerConnection(owner, server, deployment);
        return Ready;
    }
}

public static class GameServerFeatureExtensions
{
    /// <summary>Null when the feature is switched off.</summary>
    public static GameServerFeature? GameServer(this IFeatureStorage storage) => storage.GetFeature<GameServerFeature>();

    /// <summary>The connection to the game server. If the feature is switched off, its commands fail immediately.</summary>
    public static ServerConnection GameServerConnection(this IFeatureStorage storage, Behaviour owner) =>
        storage.GameServer()?.Connection ?? new ServerConnection(owner, server: "", new Deployment());
}
