namespace Tarrowind.Clans.Screens.Window;

/// <summary>The failures that screens tell apart from all others.</summary>
internal static class FailureCodes
{
    /// <summary>From the game: a payment has lapsed. The connection is not to blame, so there is nothing to retry.</summary>
    public const long PaymentExpired = -200;

    /// <summary>The player's role does not allow it any more.</summary>
    public const long NoRight = 3;

    /// <summary>Of a join: the clan has filled up, or asks for more than the page shows.</summary>
    public const long ClanChanged = 10;

    /// <summary>The moderator has kicked too many members today.</summary>
    private const long KickLimitReached = 9;

    /// <summary>What the player is told when a member cannot be removed.</summary>
    public static Phrase KickBanner(long code) =>
        code == KickLimitReached ? Texts.ClansNotifErrorKickUserLimitReached : Texts.ClansNotifErrorKickUser;

    /// <summary>The same for an applicant who cannot be declined.</summary>
    public static Phrase DeclineBanner(long code) =>
        code == KickLimitReached ? Texts.ClansNotifErrorKickUserLimitReached : Texts.ClansNotifErrorDeclinePlayer;
}
