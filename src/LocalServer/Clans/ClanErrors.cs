namespace Tarrowind.LocalServer.Clans;

/// <summary>The values of "error_code" that only clans use, in addition to <see cref="ErrorCodes"/>.</summary>
public static class ClanErrors
{
    public const int NotFound = 4;
    public const int AlreadyInClan = 5;
    public const int TextRefused = 6;
    public const int TooSoon = 7;
    public const int NotPossible = 8;

    // The client reacts to each of the codes below. What 9 means depends on the command.
    public const int NoRight = 3;
    public const int StaleMembership = 9;
    public const int KickLimit = 9;
    public const int NoSuchRequest = 9;
    public const int ClanChanged = 10;
    public const int RequestExpired = 12;
    public const int DonationLimit = 13;
    public const int DropBadge = 99;
}
