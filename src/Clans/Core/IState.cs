namespace Tarrowind.Clans;

/// <summary>What the clans know about the player. Screens and modules read it; only the core writes.</summary>
public interface IState
{
    /// <summary>Raised whenever the clan is set, even to the same one or to null.</summary>
    event Block<Clan?>? OnClanChanged;

    event Block? OnNewMessagesCountChanged;

    /// <summary>Raised only if the player is a moderator.</summary>
    event Block? OnJoinRequestsCountChanged;

    /// <summary>Raised when the player has promoted, demoted or removed a member or applicant.</summary>
    event Block? OnUserPerformImportantAction;

    event Block? OnUserRegistered;

    event Block<JSONNode?>? OnEventsUpdated;

    bool Registered { get; }

    /// <summary>The player's state has been loaded from the server since the start.</summary>
    bool Initialized { get; }

    /// <summary>The state has been loaded, and isn't known to be out of date.</summary>
    bool Validated { get; }

    bool ClansIntroduced { get; }

    /// <summary>Says "in a clan" until <see cref="Initialized"/>, so that the player cannot join a second one.</summary>
    UserStatus UserStatus { get; }

    ClanUser? User { get; }

    Clan? Clan { get; }

    /// <summary>Who kicked the player from their last clan, or disbanded it. See <see cref="ClanTitle"/>.</summary>
    string? KickerId { get; }

    string? ClanTitle { get; }

    Icon? ClanIcon { get; }

    /// <summary>
    /// Id of the newest item seen in any chat. Reloading the state sets it to the newest one seen in the clan's chat.
    /// </summary>
    long LastFeedItemId { get; }

    /// <summary>Whether the player is a member of a clan, or has applied to one.</summary>
    bool IsUserInClan { get; }

    /// <summary><see cref="ClanRole.None"/> for applicants, and outside a clan.</summary>
    ClanRole Role { get; }

    /// <summary>0 if the player isn't a moderator.</summary>
    int JoinRequestsCount { get; }

    long UnreadedMessageCount { get; }

    JSONNode? Events { get; }

    /// <summary>The game has connected. Until then, <see cref="Game"/> and the caches are null.</summary>
    bool IsConnected { get; }

    IGameAdapter Game { get; }

    IAnalyticsAdapter? Analytics { get; }

    PlayerProfileCache ProfileCache { get; }

    ClanCache ClanCache { get; }

    ClanModules ClanModules { get; }

    bool IsUserClan(Clan? clan);

    bool IsUserClan(string? clanId);

    bool IsCurrentUser(ClanUser? user);
}
