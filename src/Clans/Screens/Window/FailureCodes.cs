namespace Tarrowind.Clans.Screens.Window;

/// <summary>Codes of the failures that screens handle specially.</summary>
internal static class FailureCodes
{
    /// <summary>Comes from the game: a payment has expired. It isn't a connection failure, so a retry wouldn't help.</summary>
    public const long PaymentExpired = -200;

    /// <summary>The player's role no longer allows the command.</summary>
    public const long NoRight = 3;

    /// <summary>The clan can't be joined any more: it's full, for example, or now requires a higher score.</summary>
    public const long ClanChanged = 10;

    /// <summary>The moderator has kicked too many members today.</summary>
    private const long KickLimitReached = 9;

    /// <summary>The error to show when a member couldn't be removed.</summary>
    public static Phrase KickBanner(long code) =>
        code == KickLimitReached ? Texts.ClansNotifErrorKickUserLimitReached : Texts.ClansNotifErrorKickUser;

    /// <summary>The error to show when an applicant couldn't be declined.</summary>
    public static Phrase DeclineBanner(long code) =>
        code == KickLimitReached ? Texts.ClansNotifErrorKickUserLimitReached : Texts.ClansNotifErrorDeclinePlayer;
}
