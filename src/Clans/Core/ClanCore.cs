using Tarrowind.Clans.Networking;

namespace Tarrowind.Clans;

/// <summary>
/// The clans' API for screens and modules. Operations fail with -1 if the state doesn't allow them, or if the success flag in
/// the server's answer is false. Other failures usually have the server's code.
/// </summary>
/// <remarks>Create it, add the modules, load the save, and connect the game last.</remarks>
public sealed partial class ClanCore
{
    private const string LogTag = "ClanCore";

    /// <summary>Seconds between attempts to reload the player's state while it may be out of date.</summary>
    private const long ValidationInterval = 20;

    private readonly State state = new();

    /// <summary>Sequence numbers of loads of the player's state, so that an overtaken one can't restore an old clan.</summary>
    private int lastStarted, lastApplied;

    private long nextValidation;

    public ClanCore(ClanFullSettings settings, ClanServices services)
    {
        Settings = settings;
        Services = services;
        Connection = new ServerConnection(settings.configuration, services.Send);
        state.OnClanChanged += clan => Connection.ClanId = clan?.Id;
    }

    public event Block<bool>? OnClansShowStateChanged
    {
        add => Services.Window?.ClansShowStateChanged += value;
        remove => Services.Window?.ClansShowStateChanged -= value;
    }

    public IState State => state;

    public ClanFullSettings Settings { get; }

    public ClanServices Services { get; }

    public ServerConnection Connection { get; }

    public bool Initialized => state.Initialized;

    /// <summary>Trusted Unix time in seconds.</summary>
    public long Now => Services.Now();

    public ClansConfiguration Configuration => Settings.configuration;

    public ClanParams Params => Settings.parameters;

    public PredefinedIconsContainer ProfileIcons => Configuration.ProfileIcons;

    public PredefinedIconsContainer ClanIcons => Configuration.ClanIcons;

    public EmojiSpritesConfig EmojiSpritesConfig => Configuration.EmojiSpritesConfig;

    public bool PushToggleEnabled => Params.pushToggleEnabled;

    public bool IsClansShowed => Services.Window?.IsClansShowed ?? false;

    private string PlayerId => state.IsConnected ? state.Game.PlayerId : "";

    public void InitState(JSONNode save) => state.FromJson(save);

    public JSONNode ToJson() => state.ToJSon();

    public void ConnectWithGame(IGameAdapter gameAdapter, IAnalyticsAdapter? analyticsAdapter)
    {
        state.Game = gameAdapter;
        state.Analytics = analyticsAdapter;
        state.ProfileCache = new PlayerProfileCache(gameAdapter, Services);
        state.ClanCache = new ClanCache(GetClan, Services.Now);
        // The modules may need the key at once, to send reports left over from the last session.
        Connection.PlayerKeyAcquired(gameAdapter.PlayerKey);
        state.ClanModules.Tell(static module => module.OnGameConnected());
        if (state.Registered)
            FullStateInitialize(force: false).Forget();
        TakeLostInviteRewards().Forget();
    }

    /// <summary>Call this every frame.</summary>
    public void Update()
    {
        if (!state.IsConnected)
            return;
        if (state is { Registered: true, Validated: false } && Now >= nextValidation)
            CheckCounters();

        foreach (var module in state.ClanModules.All)
            module.Update(Services.Frames);
    }

    public void Show() => Services.Window?.OpenClans();

    public void ShowGlobalChat() => Services.Window?.OpenGlobalChat();

    public void CloseAllBesides<T>() => Services.Window?.CloseAllBesides<T>();

    public void IntroduceClans() => state.ClansIntroduced = true;

    /// <summary>Succeeds if the game server accepts the profile, even if the clans server then fails.</summary>
    public async Task<Reply<Null>> RegisterPlayer(string nickname, Icon? icon, string country)
    {
        if (state.Registered || !state.IsConnected)
            return Failure.Unknown;
        var reply = await state.Game.RegisterPlayer(nickname, IconText(icon), country);
        if (!reply.Succeeded)
            return reply;

        state.Register();
        Services.Save();
        LogFailure(nameof(RegisterPlayer), await Validate());
        return reply;
    }

    /// <summary>Loads the player's state if forced, or if it hasn't been loaded since the start.</summary>
    public async Task<Reply<Null>> FullStateInitialize(bool force) => force || !state.Initialized ? await Validate() : Null.Value;

    public void CheckCounters() => Validate().Forget();

    /// <summary>Reloads the player's state and their clan. If that fails, the state stays as it was.</summary>
    public async Task<Reply<Null>> Validate()
    {
        var reply = await LoadFullUserInfo(joined: null);
        if (reply.Succeeded)
            UpdateScore(UpdateImportance.Important).Forget();
        return reply;
    }

    /// <summary>Reloads the clan into the same record.</summary>
    public async Task<Reply<Clan>> GetClan(Clan? clan) => clan == null ? Failure.Unknown : await Connection.GetClan(clan);

    /// <summary>Reloads the clan, then the profiles of its users. Succeeds even if the profiles fail.</summary>
    public async Task<Reply<(Clan Clan, bool HasProfiles)>> GetClanAndValidateProfiles(Clan? clan, bool onlyClanMembers)
    {
        if ((await GetClan(clan)).Failure is { } failure)
            return failure;
        return (clan!, await ValidateClanUsers(clan!, onlyClanMembers));
    }

    public async Task<bool> ValidateClanUsers(Clan clan, bool onlyClanMembers) =>
        LogFailure(nameof(ValidateClanUsers), await state.ProfileCache.LoadPlayersForClanAsync(clan, onlyClanMembers)).Succeeded;

    private static string IconText(Icon? icon) => (icon ?? Icon.CreateDefaultIcon()).ToJson().ToString();

    private static Reply<T> LogFailure<T>(string operation, Reply<T> reply)
    {
        if (!reply.Succeeded)
            Logger.Warning(LogTag, $"{operation}: {reply.Code}; {reply.Message}");
        return reply;
    }

    /// <summary>Turns an answer whose success flag is false into a failure.</summary>
    private static Reply<Null> Confirmed(Reply<NetworkSuccessAnswer> reply) =>
        reply.Value is { success: true } ? Null.Value : reply.Failure ?? Failure.Unknown;

    /// <param name="joined">The clan that the player has just entered, which needn't be loaded again.</param>
    private async Task<Reply<Null>> LoadFullUserInfo(Clan? joined)
    {
        var number = ++lastStarted;
        nextValidation = Now + ValidationInterval;
        // The key may have arrived or changed since the game started offline.
        Connection.PlayerKeyAcquired(state.Game.PlayerKey);
        var standing = await Connection.GetClanUser(PlayerId, PlayerId);
        if (standing.Value is not { } answer)
            return standing.Failure!.Value;

        Clan? clan = null;
        PlayerMainInfo? info = null;
        if (answer.user is { ClanId: not "" } user)
        {
            clan = user.ClanId == joined?.Id ? joined : new Clan(user.ClanId);
            if (clan != joined && (await GetClanAndValidateProfiles(clan, onlyClanMembers: false)).Failure is { } failure)
                return failure;
            var mainInfo = await Connection.GetUserMainInfo(PlayerId, needTopReward: true);
            if ((info = mainInfo.Value) == null)
                return mainInfo.Failure!.Value;
        }

        if (number > lastApplied)
        {
            lastApplied = number;
            joined?.AddClanUser(answer.user);
            UpdateFullUserInfo(answer, clan, info);
        }

        return Null.Value;
    }

    private void UpdateFullUserInfo(ClanUserAnswer answer, Clan? clan, PlayerMainInfo? info)
    {
        state.Initialized = true;
        state.Validated = true;
        state.UserStatus = answer.status;
        state.User = answer.user;
        state.KickerId = answer.kickerId;
        state.ClanTitle = answer.clanTitle;
        state.ClanIcon = answer.clanIcon;
        state.Clan = clan;
        state.UnreadedMessageCount = info?.unread ?? 0;
        if (info != null)
        {
            state.LastFeedItemId = info.lastEntry;
            state.Events = info.events;
        }

        state.ClanModules.Tell(module => module.OnUserLoaded(info));
    }

    /// <summary>Ignores the loads in progress: they are from before the player entered or left a clan.</summary>
    private void DropLoadsUnderWay() => lastApplied = lastStarted;
}
