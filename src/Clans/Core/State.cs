/*
 * Holds what the module knows about the player, their clan and the connected game, and tells
 * listeners when it changes. The setters of Clan, UnreadedMessageCount and Events raise their
 * events themselves, while the flags and User change silently. Role, IsUserInClan and
 * JoinRequestsCount are worked out on each read from UserStatus, User and Clan. Set UserStatus and
 * User before Clan, because the setter of Clan reads Role to decide whether to report join
 * requests.
 */
namespace Tarrowind.Clans;

/// <inheritdoc/>
/// <remarks>Only three flags and the modules are saved. The rest is loaded from the server after every start.</remarks>
internal sealed class State : IState
{
    private const string RegisteredKey = "rgstrd", IntroducedKey = "clnsIntrdcd", PushesKey = "pshs_enbld";

    /// <summary>The save as loaded, so that the data of disabled modules is written back.</summary>
    private JSONNode loaded = JSONNode.Object();

    public event Block<Clan?>? OnClanChanged;

    public event Block? OnNewMessagesCountChanged, OnJoinRequestsCountChanged, OnUserPerformImportantAction, OnUserRegistered;

    public event Block<JSONNode?>? OnEventsUpdated;

    public bool Registered { get; private set; }

    public bool Initialized { get; set; }

    public bool Validated { get; set; }

    public bool ClansIntroduced { get; set; }

    /// <summary>The player's own setting, kept from one clan to the next.</summary>
    public bool PushesEnabled { get; set; }

    public UserStatus UserStatus { get; set; }

    public ClanUser? User { get; set; }

    public Clan? Clan
    {
        get;
        set
        {
            // Without this, a clan that the player has left would go on raising this state's join
            // request event. The new clan is stored before the events, so handlers already read it
            // from the state.
            field?.OnJoinRequestsCountChanged -= OnRequestsCountChanged;
            field = value;
            field?.OnJoinRequestsCountChanged += OnRequestsCountChanged;
            OnRequestsCountChanged();
            OnClanChanged.SafeInvoke(value);
        }
    }

    public string? KickerId { get; set; }

    public string? ClanTitle { get; set; }

    public Icon? ClanIcon { get; set; }

    public long LastFeedItemId { get; set; }

    public bool IsUserInClan => UserStatus.InClan() && User != null && Clan != null;

    public ClanRole Role => IsUserInClan ? User!.Role : ClanRole.None;

    /// <summary>
    /// Role is None unless Clan is set, which is what the null-forgiving access relies on.
    /// </summary>
    public int JoinRequestsCount => Role.IsModerator() ? Clan!.JoinRequests : 0;

    public long UnreadedMessageCount
    {
        get;
        set
        {
            // Setting the same count again raises nothing, unlike Events, which reports each
            // assignment.
            if (field == value)
                return;
            field = value;
            OnNewMessagesCountChanged.SafeInvoke();
        }
    }

    public JSONNode? Events
    {
        get;
        set
        {
            field = value;
            OnEventsUpdated.SafeInvoke(value);
        }
    }

    /// <summary>
    /// Game is null until an adapter is set, although its type doesn't say so.
    /// </summary>
    public bool IsConnected => Game != null;

    public IGameAdapter Game { get; set; } = null!;

    public IAnalyticsAdapter? Analytics { get; set; }

    public PlayerProfileCache ProfileCache { get; set; } = null!;

    public ClanCache ClanCache { get; set; } = null!;

    public ClanModules ClanModules { get; } = new();

    public bool IsUserClan(Clan? clan) => IsUserClan(clan?.Id);

    /// <summary>
    /// Without a clan the answer is false, even for a null id.
    /// </summary>
    public bool IsUserClan(string? clanId) => Clan != null && Clan.Id == clanId;

    public bool IsCurrentUser(ClanUser? user) => User != null && User.Id == user?.Id;

    public void Register()
    {
        Registered = true;
        OnUserRegistered.SafeInvoke();
    }

    public void UserPerformImportantAction() => OnUserPerformImportantAction.SafeInvoke();

    public JSONNode ToJSon()
    {
        var json = JSONNode.Of((RegisteredKey, Registered), (IntroducedKey, ClansIntroduced), (PushesKey, PushesEnabled));
        ClanModules.ToJson(json);
        // Comes last, so that the old save only fills in keys that weren't written above and
        // doesn't replace current values.
        json.AddMissing(loaded);
        return json;
    }

    public void FromJson(JSONNode node)
    {
        if (!node.IsObject)
            return;
        loaded = node;
        Registered = node[RegisteredKey].AsBool();
        ClansIntroduced = node[IntroducedKey].AsBool();
        PushesEnabled = node[PushesKey].AsBool();
        ClanModules.FromJson(node);
    }

    private void OnRequestsCountChanged()
    {
        // Leaving a clan raises no join request event, since Role is None by then; OnClanChanged
        // reports that case.
        if (Role.IsModerator())
            OnJoinRequestsCountChanged.SafeInvoke();
    }
}
