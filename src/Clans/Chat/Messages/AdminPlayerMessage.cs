/*
 * Builds the one-line notices about members, such as joining, leaving or being promoted. The base
 * class lays out the line once, in its constructor, and fills in the players each time the list
 * gives the view an item. The subclasses choose the phrase and whether a moderator follows it; the
 * join request also adds two buttons below.
 */
namespace Tarrowind.Clans.Chat.Messages;

/// <summary>One line about something that has happened to a member. If a moderator did it, also names them.</summary>
public abstract class AdminPlayerMessage : ClanChatMessage
{
    private const float Portrait = 17, Letters = 10;

    private static readonly Color ground = Color.Hex(0xDDBB80);
    private static readonly TextStyle words = new(Letters) { Color = Color.Hex(0x7A522C) };

    private readonly AuthorBlock user;
    private readonly AuthorBlock? moderator;

    protected AdminPlayerMessage(ClanChatCommands commands, Phrase happened, bool namesModerator) : base(commands)
    {
        user = NewAuthor(Portrait, Letters);
        // Reads as player, phrase, moderator. The phrase is set once, which works because a view
        // is reused just for items of its own kind.
        var line = Add(new Pill(ground)
        {
            Height = 20, Padding = new Insets(6, 0, 10, 0), Spacing = 4,
            Children = [user.Portrait, user.Name, new UncutLabel { Text = happened, Style = words }],
        });
        if (!namesModerator)
            return;

        moderator = NewAuthor(Portrait, Letters);
        line.Add(moderator.Portrait);
        line.Add(moderator.Name);
    }

    /// <summary>
    /// Replaces both players, since a reused view still shows those of its last item.
    /// </summary>
    protected override void UpdateViews()
    {
        user.Show(FeedItem.playerId);
        moderator?.Show(Info.moderatorId);
    }
}

public sealed class JoinConfirmedMessage(ClanChatCommands commands)
    : AdminPlayerMessage(commands, Texts.ClansMsgJoined, namesModerator: false);

public sealed class UserLeftMessage(ClanChatCommands commands)
    : AdminPlayerMessage(commands, Texts.ClansMsgLeft, namesModerator: false);

/// <summary>
/// Unlike JoinConfirmedMessage, shows a second player after the phrase, taken from moderatorId.
/// </summary>
public sealed class UserAcceptedMessage(ClanChatCommands commands)
    : AdminPlayerMessage(commands, Texts.ClansMsgAccepted, namesModerator: true);

public sealed class UserPromotedMessage(ClanChatCommands commands)
    : AdminPlayerMessage(commands, Texts.ClansMsgPromoted, namesModerator: true);

public sealed class UserDemotedMessage(ClanChatCommands commands)
    : AdminPlayerMessage(commands, Texts.ClansMsgDemoted, namesModerator: true);

public sealed class UserKickedMessage(ClanChatCommands commands)
    : AdminPlayerMessage(commands, Texts.ClansMsgKicked, namesModerator: true);

/// <summary>
/// A request to join, with buttons to answer it. Only for chats that a game builds itself: ours doesn't show requests.
/// </summary>
public sealed class JoinRequestMessage : AdminPlayerMessage
{
    public JoinRequestMessage(ClanChatCommands commands) : base(commands, Texts.ClansMsgWantsIn, namesModerator: false)
    {
        Spacing = 3;
        // The handlers get this view, not an item, so they can read the request that it shows at
        // the time of the click.
        Add(new Row
        {
            Spacing = Theme.Gap,
            Children =
            [
                new Button(Texts.ClansReqDecline, () => commands.PlayerDeny(this)) { Look = ButtonLook.Danger, Height = 28 },
                new Button(Texts.ClansReqAccept, () => commands.PlayerAccept(this).Forget()) { Height = 28 },
            ],
        });
    }
}
