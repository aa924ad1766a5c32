/*
 * Builds the chat items that stand under a member's name and beside their portrait. The base
 * constructor makes the author block and the bubble, and subclass constructors then put their
 * widgets into Body, so the widgets are built once and refilled through UpdateViews. An override
 * of UpdateViews calls the base one first, for the author and the bubble, and then reads its own
 * part from Info. Stickers, badges and perks come from storages in State that may be null, and the
 * messages must cope with that.
 */
using Tarrowind.Clans.Screens.Alerts;
using Tarrowind.Clans.Screens.Perks;

namespace Tarrowind.Clans.Chat.Messages;

/// <summary>What a member has sent or done, under their name and beside their portrait.</summary>
public abstract class MessageWithHeader : ClanChatMessage
{
    private readonly AuthorBlock author;

    protected MessageWithHeader(ClanChatCommands commands, bool isBare = false) : base(commands)
    {
        author = NewAuthor(PortraitSize, Theme.Text.Size);
        author.Colors = NameColors.Roles;
        Bubble = AddBubble(new ChatBubble(author.Portrait, author.Name) { IsBare = isBare }, gap: 12);
        Body = WithContextMenu(Bubble.Body);
    }

    protected ChatBubble Bubble { get; }

    /// <summary>Subclasses add their content here.</summary>
    protected Column Body { get; }

    protected override void UpdateViews()
    {
        // Set on each update, since the list gives a used view another item of the same kind,
        // often from another member.
        author.Show(FeedItem.playerId);
        UpdateBubble(Bubble);
    }
}

public sealed class TextMessage : MessageWithHeader
{
    private readonly EmojiText messageText;

    /// <summary>
    /// The text is created here because a field initializer can't read Context, an instance member.
    /// </summary>
    public TextMessage(ClanChatCommands commands) : base(commands) =>
        messageText = Body.Add(new EmojiText(Context.Core.EmojiSpritesConfig, Theme.Text));

    protected override void UpdateViews()
    {
        base.UpdateViews();
        messageText.SetText(Info.message);
    }
}

public sealed class StickerMessage : MessageWithHeader
{
    private readonly LoadableSpriteView stickerImage = new() { Size = new Vector2(62) };

    public StickerMessage(ClanChatCommands commands) : base(commands, isBare: true) => Body.Add(stickerImage);

    protected override void UpdateViews()
    {
        base.UpdateViews();
        Body.Align = IsPlayerMessage ? Align.TopRight : Align.TopLeft;
        // Called even without a storage or a sticker, then with null, so that a reused view
        // doesn't skip the change.
        stickerImage.SetSprite(State.StickersStorage?.GetStickerData(Info.stickerId)?.Picture);
    }
}

public sealed class PlayerGotBadgeMessage : MessageWithHeader
{
    private readonly LoadableSpriteView badgeImage = new() { Size = new Vector2(38) };

    public PlayerGotBadgeMessage(ClanChatCommands commands) : base(commands) => Body.Add(new Row
    {
        Spacing = Theme.Gap,
        Children =
        [
            new Clickable(ShowAlert) { Sound = Sounds.Tap, Children = [badgeImage] },
            new Label(Texts.ClansMsgPlayerBadge) { Style = Theme.Text },
        ],
    });

    protected override void UpdateViews()
    {
        base.UpdateViews();
        var badge = State.PlayerBadgesStorage?.BadgeDataContainer
            .GetMediumIcon(Info.badgeId, Info.badgeLevel, BadgeOffsetType.CurrentIcon);
        badgeImage.SetSprite(badge);
        // Only the picture goes when there is no storage or icon. The label beside it stays.
        badgeImage.Active = badge != null;
    }

    /// <summary>
    /// Asks for the icon again by the same id and level, as the view holds only the medium one and
    /// the alert takes the large one.
    /// </summary>
    private void ShowAlert()
    {
        var badges = State.PlayerBadgesStorage!;
        Context.Ask(new PlayerBadgeAlert(
            badges.BadgeDataContainer.GetLargeIcon(Info.badgeId, Info.badgeLevel, BadgeOffsetType.CurrentIcon),
            badges.GetLocalizedDescription(Info.badgeId, BadgeOffsetType.CurrentIcon, Info.badgeLevel), newAward: false));
    }
}

public sealed class SpentPerkMessage : MessageWithHeader
{
    private readonly PerkView perkView;

    public SpentPerkMessage(ClanChatCommands commands) : base(commands) => Body.Add(new Row
    {
        Spacing = Theme.Gap, Padding = new Insets(0, 2, 0, 5),
        Children = [perkView = new PerkView(Context, 40), new Label(Texts.ClansMsgPerkSpent) { Style = Theme.Text }],
    });

    protected override void UpdateViews()
    {
        base.UpdateViews();
        var perk = State.PerksStorage?.State.PerkCache.FindById(Info.perkId);
        perkView.Active = perk != null;
        // The level comes from the message, not from the cached perk. An unknown perk leaves the
        // old data in the view, which is hidden by then.
        if (perk != null)
            perkView.SetData(new GamePerk(perk.Id, Info.perkLevel), perk);
    }
}

/// <summary>
/// A photo that opens in the viewer. Only for chats that a game builds itself: the clans server stores no photos.
/// </summary>
public sealed class PhotoMessage : MessageWithHeader
{
    /// <summary>
    /// The photo is fixed for the life of the view. An update changes only the author and the
    /// bubble, as UpdateViews isn't overridden here.
    /// </summary>
    public PhotoMessage(ClanChatCommands commands, Sprite photo, PhotoController viewer) : base(commands) =>
        Body.Add(new Clickable(() => viewer.Show(photo))
        {
            Sound = Sounds.Tap, Children = [new Picture { Image = photo, Size = new Vector2(110, 62), KeepsAspect = true }],
        });
}
