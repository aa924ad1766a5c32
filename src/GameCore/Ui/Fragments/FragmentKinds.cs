namespace Tarrowind.GameCore.Ui.Fragments;

/// <summary>The framework's own pages.</summary>
public enum CoreFragmentKind
{
    Settings = 0,
    DevMode = 1,
    FragmentsCount = 2,
}

/// <summary>The pages of the clans.</summary>
public enum ClanFragmentKind
{
    ClanEdit = 0,
    Player = 1,
    PlayerEdit = 2,
    ClanInfo = 3,
    ClanTop = 4,
    ClanJoinRequests = 5,
    Invites = 6,
    Support = 7,
    ResourceRequest = 8,
    ResourceTake = 9,
    League = 10,
    BattleEvent = 11,
    GlobalChatIntroduce = 12,
    Games = 13,
    PlayerBadges = 14,
    FragmentsCount = 15,
}

/// <summary>Gives pages of all kinds unique ids, as a stack holds only one of each.</summary>
public static class FragmentKindUtils
{
    public static int GetFragmentId(CoreFragmentKind kind) => (int)kind;

    public static int GetFragmentId(ClanFragmentKind kind) => (int)CoreFragmentKind.FragmentsCount + (int)kind;

    /// <summary>For custom pages, which are numbered from 0 by whoever adds them.</summary>
    public static int GetFragmentId(int kind) => GetFragmentId(ClanFragmentKind.FragmentsCount) + kind;
}
