using Tarrowind.Clans.Networking;

namespace Tarrowind.Clans;

/// <summary>
/// The clans as screens and modules use them. An operation that the state does not allow fails with -1 and sends nothing; so
/// does one that the server answers with a no. All other failures come with the server's code.
/// </summary>
/// <remarks>It is made, given its modules, then its part of the save, and is connected with the game last.</remarks>
public sealed partial class ClanCore
{
    private const string LogTag = "ClanCore";

    /// <summary>Seconds between tries to learn where the player stands, while that is not certain.</summary>
    private const long ValidationInterval = 20;

    private readonly State state = new();

    /// <summary>
    /// Loads of the player's standing are numbered, so that one that was overtaken cannot bring an old clan back.
    /// </summary>
    private int lastStarted, lastApplied;

    private long nextValidation;

    public ClanCore(ClanFullSettings settings, ClanServices services)
    {
        (Settings, Services) = (settings, services);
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
        (state.Game, state.Analytics) = (gameAdapter, analyticsAdapter);
        state.ProfileCache = new PlayerProfileCache(gameAdapter, Services);
        state.ClanCache = new ClanCache(GetClan, Services.Now);
        // Before the modules, which may have reports left over from the last session.
        Connection.PlayerKeyAcquired(gameAdapter.PlayerKey);
        state.ClanModules.Tell(static module => module.OnGameConnected());
        if (state.Registered)
            FullStateInitialize(force: false).Forget();
        TakeLostInviteRewards().Forget();
    }

    /// <summary>In every frame.</summary>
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

    /// <summary>Succeeds as soon as the game server has the profile, whatever the clans server says afterwards.</summary>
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

    /// <summary>Validates, unless that has been done since the start and is not forced.</summary>
    public async Task<Reply<Null>> FullStateInitialize(bool force) => force || !state.Initialized ? await Validate() : Null.Value;

    public void CheckCounters() => Validate().Forget();

    /// <summary>Asks where the player stands, and loads their clan. A failure on the way changes nothing.</summary>
    public async Task<Reply<Null>> Validate()
    {
        var reply = await LoadFullUserInfo(joined: null);
        if (reply.Succeeded)
            UpdateScore(UpdateImportance.Important).Forget();
        return reply;
    }

    /// <summary>Loads the clan anew, into the same record.</summary>
    public async Task<Reply<Clan>> GetClan(Clan? clan) => clan == null ? Failure.Unknown : await Connection.GetClan(clan);

    /// <summary>The same with the profiles of its users. It succeeds without them too.</summary>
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

    /// <summary>An answer whose success flag is false becomes a failure.</summary>
    private static Reply<Null> Confirmed(Reply<NetworkSuccessAnswer> reply) =>
        reply.Value is { success: true } ? Null.Value : reply.Failure ?? Failure.Unknown;

    /// <param name="joined">The record of a clan that the player has just entered: it is used, and not loaded again.</param>
    private async Task<Reply<Null>> LoadFullUserInfo(Clan? joined)
    {
        var number = ++lastStarted;
        nextValidation = Now + ValidationInterval;
        // A game that began offline has got its key since, or another one.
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
        (state.Initialized, state.Validated) = (true, true);
        (state.UserStatus, state.User) = (answer.status, answer.user);
        state.KickerId = answer.kickerId;
        state.ClanTitle = answer.clanTitle;
        state.ClanIcon = answer.clanIcon;
        state.Clan = clan;
        state.UnreadedMessageCount = info?.unread ?? 0;
        if (info != null)
            (state.LastFeedItemId, state.Events) = (info.lastEntry, info.events);
        state.ClanModules.Tell(module => module.OnUserLoaded(info));
    }

    /// <summary>The player has entered or left a clan: all loads that are on their way tell of the time before.</summary>
    private void DropLoadsUnderWay() => lastApplied = lastStarted;
}
