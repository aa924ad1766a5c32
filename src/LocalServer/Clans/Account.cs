namespace Tarrowind.LocalServer.Clans;

/// <summary>A player's "state" in the response to "clan-user/view".</summary>
internal enum MembershipStatus
{
    InClan,
    Kicked,
    Left,
    NoClan,
    Disbanded,
}

/// <summary>What the clans server stores per player. Includes their limits, so that changing clans doesn't reset them.</summary>
internal sealed class Account
{
    public string PlayerId { get; init; } = "";
    public bool AcceptsPushes { get; set; }

    /// <summary>How the player's last membership ended.</summary>
    public MembershipStatus Exit { get; set; } = MembershipStatus.NoClan;

    public long ExitClanId { get; set; }
    public string RemovedBy { get; set; } = "";
    public long KickDay { get; set; }

    /// <summary>How many members the player kicked on <see cref="KickDay"/>.</summary>
    public int Kicks { get; set; }

    public long NextGlobalMessage { get; set; }
    public long NextRequest { get; set; }
}
