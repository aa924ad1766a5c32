namespace Tarrowind.Clans;

/// <summary>What the clans know of the player. Screens and modules read it; only the core writes.</summary>
public interface IState
{
    /// <summary>Whenever the clan is set, be it the same one or none.</summary>
    event Block<Clan?>? OnClanChanged;

    event Block? OnNewMessagesCountChanged;

    /// <summary>Only moderators hear of it.</summary>
    event Block? OnJoinRequestsCountChanged;

    /// <summary>The player has promoted, demoted or kicked a member.</summary>
    event Block? OnUserPerformImportantAction;

    event Block? OnUserRegistered;

    event Block<JSONNode?>? OnEventsUpdated;

    bool Registered { get; }

    /// <summary>The server has told where the player stands, at least once since the start.</summary>
    bool Initialized { get; }

    /// <summary>Nothing has shown since then that this is out of date.</summary>
    bool Validated { get; }

    bool ClansIntroduced { get; }

    /// <summary>Says "in a clan" until <see cref="Initialized"/>, so that the player cannot join a second one.</summary>
    UserStatus UserStatus { get; }

    ClanUser? User { get; }

    Clan? Clan { get; }

    /// <summary>Who ended the last membership. <see cref="ClanTitle"/> and <see cref="ClanIcon"/> are of that clan.</summary>
    string? KickerId { get; }

    string? ClanTitle { get; }

    Icon? ClanIcon { get; }

    /// <summary>The newest item that the player was shown, in whichever chat.</summary>
    long LastFeedItemId { get; }

    /// <summary>As a member or as an applicant.</summary>
    bool IsUserInClan { get; }

    /// <summary>None outside a clan too.</summary>
    ClanRole Role { get; }

    /// <summary>0 for all but moderators.</summary>
    int JoinRequestsCount { get; }

    long UnreadedMessageCount { get; }

    JSONNode? Events { get; }

    /// <summary>The game has connected. Until then there is no <see cref="Game"/>, and there are no caches.</summary>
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
