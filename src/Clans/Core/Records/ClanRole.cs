namespace Tarrowind.Clans.Model;

public enum ClanRole
{
    /// <summary>An applicant waiting for an answer, or somebody outside the clan.</summary>
    None = 0,
    Member = 1,
    Moderator = 2,
    Administrator = 3,
}

public static class ClanRoleUtils
{
    public static bool IsClanMember(this ClanRole role) => role > ClanRole.None;

    /// <summary>Also true for the administrator.</summary>
    public static bool IsModerator(this ClanRole role) => role > ClanRole.Member;

    public static bool IsAdministrator(this ClanRole role) => role == ClanRole.Administrator;

    public static ClanRole Promote(this ClanRole role) => role < ClanRole.Moderator ? role + 1 : ClanRole.Moderator;

    public static ClanRole Demote(this ClanRole role) => role > ClanRole.Member ? role - 1 : ClanRole.Member;
}

/// <summary>Whether the player is in a clan, or how they left the last one.</summary>
public enum UserStatus
{
    InClan = 0,
    Kicked = 1,
    Left = 2,
    NoClan = 3,
    ClanDisbanded = 4,
}

public static class UserStatusUtils
{
    public static bool InClan(this UserStatus status) => status == UserStatus.InClan;
}
