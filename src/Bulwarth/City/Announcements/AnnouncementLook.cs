namespace Tarrowind.Bulwarth.City.UI.Controllers;

/// <summary>Texts and pictures of one announcement.</summary>
/// <param name="Index">Its index in the configuration's list.</param>
public readonly record struct AnnouncementLook(int Index)
{
    private static readonly (SpriteId Picture, SpriteId Icon)[] pictures =
    [
        (Sprites.Announcements.Thrower, Sprites.Icons.Knives),
        (Sprites.Announcements.Magician, Sprites.Icons.Staff),
        (Sprites.Announcements.Wheel, Sprites.Icons.Wheel),
        (Sprites.Announcements.Hospital, Sprites.Battle.Items.FirstAid),
        (Sprites.Announcements.SecondHand, Sprites.Battle.Items.Arrows),
        (Sprites.Announcements.Artifacts, Sprites.Icons.Helmet),
        (Sprites.Announcements.Hurricane, Sprites.Battle.Boosters.Hurricane),
        (Sprites.Announcements.Castle2, Sprites.Icons.Map),
        (Sprites.Announcements.Castle3, Sprites.Icons.Map),
        (Sprites.Kit.Crest, Sprites.Icons.Crown),
    ];

    /// <summary>The announcement's picture. Announcements that were added remotely show a gift box.</summary>
    public SpriteId Picture => Index < pictures.Length ? pictures[Index].Picture : Sprites.Icons.Gift;

    /// <summary>The landscape behind a new castle; none behind anything else.</summary>
    public SpriteId Land =>
        Picture == Sprites.Announcements.Castle2 ? new TownLook(2).GateView
        : Picture == Sprites.Announcements.Castle3 ? new TownLook(3).GateView
        : SpriteId.None;

    public SpriteId Icon => Index < pictures.Length ? pictures[Index].Icon : Sprites.Icons.Gift;

    public Phrase Name => Phrase.Of($"ANNOUNCE_ITEM_{Index + 1}");

    /// <summary>The condition, such as "Unlocks at wave 3".</summary>
    public Phrase Target => Phrase.Of($"ANNOUNCE_ITEM_TARGET_{Index + 1}");

    public Phrase Promise => Phrase.Of($"ANNOUNCE_ITEM_DESC_{Index + 1}");

    public Phrase Ready => Phrase.Of($"ANNOUNCE_ITEM_READY_{Index + 1}");
}
