namespace Tarrowind.LocalServer.Clans;

/// <summary>The "state" that "clan-user/view" tells of a player.</summary>
internal enum MembershipStatus
{
    InClan,
    Kicked,
    Left,
    NoClan,
    Disbanded,
}

/// <summary>What the clans server knows of a player apart from any membership, so that changing clans resets no limit.</summary>
internal sealed class Account
{
    public string PlayerId { get; init; } = "";
    public bool AcceptsPushes { get; set; }

    /// <summary>How their last membership ended.</summary>
    public MembershipStatus Exit { get; set; } = MembershipStatus.NoClan;

    public long ExitClanId { get; set; }
    public string RemovedBy { get; set; } = "";
    public long KickDay { get; set; }

    /// <summary>How many members they kicked on <see cref="KickDay"/>.</summary>
    public int Kicks { get; set; }

    public long NextGlobalMessage { get; set; }
    public long NextRequest { get; set; }
}
