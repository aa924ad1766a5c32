namespace Tarrowind.GameCore.Features.Save;

/// <summary>The state of the cloud connection. The numbers are stored in the player's preferences.</summary>
public enum SaveConnectionStatus
{
    NotConnected = 1,

    /// <summary>The save on this machine belongs to a different player from the one signed in.</summary>
    InvalidAccount = 2,
    Connected = 3,
    Unknown = 4,
}

/// <summary>Connects to the cloud, at the start or when the player asks for it, and stores the connection's state.</summary>
internal sealed class CloudConnection(CloudSaveService cloud, Preferences preferences, ISaveQuestions player)
{
    private const string StatusKey = "sch", Tag = "SaveFeature";

    public event Block? StatusChanged;

    public SaveConnectionStatus Status
    {
        get;
        private set
        {
            if (field == value)
                return;
            field = value;
            preferences.Set(StatusKey, (int)value);
            StatusChanged.SafeInvoke();
        }
    } = SaveConnectionStatus.Unknown;

    /// <param name="staysOff">Doesn't connect a player who wasn't connected at the end of the last run.</param>
    /// <param name="local">The local save. Cleared if it belongs to another account and the player agrees to lose it.</param>
    public async Task Open(bool staysOff, LocalSaveService local)
    {
        if (staysOff && preferences.Int(StatusKey) == (int)SaveConnectionStatus.NotConnected)
        {
            Status = SaveConnectionStatus.NotConnected;
            return;
        }

        var isThere = (await Replies.Caught<bool>(async () => await cloud.Initialize())).Value;
        Logger.Log(Tag, isThere ? "SaveCloudHelper Init success" : "SaveCloudHelper Init failed");
        Status = isThere ? cloud.CheckPlayerIdentifier() : SaveConnectionStatus.NotConnected;
        if (Status != SaveConnectionStatus.InvalidAccount)
            return;
        await player.AgreesToLoseOtherAccount();
        cloud.SavePlayerId("");
        await local.ClearSaves();
        Status = cloud.CheckPlayerIdentifier();
    }

    /// <param name="agree">Decides between the local save and the cloud's, and returns whether that worked.</param>
    public async Task<Reply<Null>> Restore(Func<Task<bool>> agree)
    {
        if (!cloud.Connected && !(await cloud.RestoreConnection() && await agree()))
            return Failure.Unknown;
        Status = SaveConnectionStatus.Connected;
        return Null.Value;
    }

    /// <summary>Notices when the player has signed out, which the platform doesn't report.</summary>
    public async Task Check()
    {
        if (cloud.Active)
            await cloud.CheckConnection();
        if (Status == SaveConnectionStatus.Connected && !cloud.Connected)
            Status = SaveConnectionStatus.NotConnected;
    }
}
