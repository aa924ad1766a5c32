/*
 * Lays out cards whose column of lines starts with a headline, to which the subclasses add their
 * own lines and pictures. Constructors build the widgets once, and UpdateViews refills them from
 * Info and State for the item being shown. Storages for perks and badges may be null, and the
 * cards then hide the button or the icon that depends on them.
 */
using System.Globalization;
using Tarrowind.Clans.Screens.Alerts;

namespace Tarrowind.Clans.Chat.Messages;

/// <summary>News about the whole clan, on a golden card in the middle of the chat.</summary>
public abstract class NewsMessage : ClanChatMessage
{
    /// <summary>
    /// Lines is assigned while the card is being built and Card right after, so both are ready when
    /// a subclass constructor runs.
    /// </summary>
    protected NewsMessage(ClanChatCommands commands, Phrase headline) : base(commands) => Add(Card = new Row
    {
        Background = Sprites.Kit.CardSelected, Padding = new Insets(10, 7, 12, 9), Spacing = 8, MinWidth = 203,
        Children =
        [
            Lines = new Column
            {
                FlexibleWidth = 1, Spacing = 3, Align = Align.Left,
                Children = [new Label(headline) { Style = Theme.Name with { Size = 11 } }],
            },
        ],
    });

    protected Row Card { get; }

    /// <summary>The lines of text, starting with the headline.</summary>
    protected Column Lines { get; }

    /// <summary>
    /// The card already holds Lines, so a picture that is only added would come after the text.
    /// Index 0 moves it to the front.
    /// </summary>
    protected void AddPicture(Widget picture) => Card.Add(picture).SiblingIndex = 0;
}

/// <summary>A message from the operators of the servers.</summary>
public sealed class AdministrationMessage : NewsMessage
{
    private readonly Label message = new() { Style = Theme.Text }, dateText = new() { Style = Theme.Note };

    public AdministrationMessage(ClanChatCommands commands) : base(commands, Texts.ClansMsgAdmin)
    {
        AddPicture(new Picture(Sprites.Icons.Bell) { Width = 30 });
        Lines.Add(message);
        Lines.Add(dateText);
    }

    protected override void UpdateViews()
    {
        message.Text = Info.message;
        dateText.Text = SentAt;
    }
}

public sealed class NewLeaderMessage : NewsMessage
{
    /// <summary>
    /// The number of rows built. Further scores in a message are ignored.
    /// </summary>
    private const int Places = 3;

    /// <summary>
    /// In the order of Info.playerScores, so a row and its score share one index.
    /// </summary>
    private readonly List<(Row Line, AuthorBlock Player, Label Score)> rows = [];

    public NewLeaderMessage(ClanChatCommands commands) : base(commands, Texts.ClansMsgNewLeader)
    {
        Lines.Align = Align.Center;
        for (var i = 0; i < Places; i++)
        {
            var player = NewAuthor(18, 10.5f);
            var score = new Label { Style = Theme.Name with { Size = 10.5f }, MinWidth = 26 };
            // The name takes the free width, which keeps the icons and scores at the right end of
            // their rows.
            player.Name.FlexibleWidth = 1;
            // Add returns the new row, which the tuple keeps with its author block and score. The
            // last child floats over the whole row, so a click anywhere on it counts as a click on
            // the portrait.
            rows.Add((Lines.Add(new Row
            {
                FlexibleWidth = 1, Spacing = 5,
                Children =
                [
                    player.Portrait, player.Name, new Picture(Context.Settings.scoreIconPack.SmallIcon) { Width = 17 }, score,
                    new Clickable(player.Portrait.Click) { Floating = true, Anchor = Anchor.Fill },
                ],
            }), player, score));
        }
    }

    protected override void UpdateViews()
    {
        // A message without scores counts as one with an empty list: each row is hidden and the
        // headline stays.
        var scores = Info.playerScores ?? [];
        foreach (var (i, (line, player, score)) in rows.Index())
        {
            // With two scores, rows 0 and 1 are filled and row 2 is hidden. Setting this both ways
            // matters, as a reused card may have hidden the row before.
            line.Active = i < scores.Length;
            if (!line.Active)
                continue;

            player.Show(scores[i].id);
            score.Text = Wording.Plain(scores[i].score);
        }
    }
}

public sealed class SpendPerkMessage : NewsMessage
{
    private readonly Label pointsCountText = new() { Style = Theme.Bright(15), Floating = true, Anchor = Anchor.BottomRight };
    private readonly Button button;

    public SpendPerkMessage(ClanChatCommands commands) : base(commands, Texts.ClansMsgPerkPoints)
    {
        AddPicture(new Picture(Context.Configuration.PerksConfig.pointPack.BigIcon) { Width = 38, Children = [pointsCountText] });
        // The clan is read at the click, not when the card is built.
        button = Lines.Add(new Button(Texts.ClansPerksUpgrade, () => commands.OpenClanUpgrades(State.Clan)) { Height = 30 });
    }

    protected override void UpdateViews()
    {
        pointsCountText.Text = Info.availablePoints.ToString(CultureInfo.InvariantCulture);
        // The button needs both the rights of a moderator and a storage of perks. Other members
        // see just the headline and the points.
        button.Active = State.Role.IsModerator() && State.PerksStorage != null;
    }
}

public sealed class ClanGotBadgeMessage : NewsMessage
{
    private readonly LoadableSpriteView badgeImage = new() { Size = new Vector2(56, 48) };
    private readonly Label badgeDescriptionText = new() { Style = Theme.Note with { Size = 10 }, MaxWidth = 170 };

    public ClanGotBadgeMessage(ClanChatCommands commands) : base(commands, Texts.ClansMsgClanBadge)
    {
        AddPicture(new Clickable(ShowAlert) { Sound = Sounds.Tap, Children = [badgeImage] });
        Lines.Add(badgeDescriptionText);
    }

    protected override void UpdateViews()
    {
        var badges = State.ClanBadgesStorage;
        var badge = badges?.BadgeDataContainer.GetMediumIcon(Info.badgeId, Info.badgeLevel, BadgeOffsetType.CurrentIcon);
        badgeImage.SetSprite(badge);
        badgeImage.Active = badge != null;
        // Without a storage the text is set to the default, so a reused card doesn't keep the
        // description of an earlier badge.
        badgeDescriptionText.Text =
            badges?.GetLocalizedDescription(Info.badgeId, BadgeOffsetType.CurrentIcon, Info.badgeLevel) ?? default;
    }

    /// <summary>
    /// Takes the description that UpdateViews has put on the card, but asks for the large icon, as
    /// the card has only the medium one.
    /// </summary>
    private void ShowAlert() => Context.Ask(new ClanBadgeAlert(
        State.ClanBadgesStorage!.BadgeDataContainer.GetLargeIcon(Info.badgeId, Info.badgeLevel, BadgeOffsetType.CurrentIcon),
        badgeDescriptionText.Text, newAward: false));
}

/// <summary>
/// Says that the clan has risen in the ranking. Only for chats that a game builds itself: ours doesn't report this.
/// </summary>
public sealed class RatingRiseMessage : NewsMessage
{
    public RatingRiseMessage(ClanChatCommands commands) : base(commands, Texts.ClansMsgRating) =>
        AddPicture(new Picture(Sprites.Icons.Trophy) { Width = 30 });

    /// <summary>
    /// Nothing to refill: the headline and the trophy from the constructor are the same for each
    /// item.
    /// </summary>
    protected override void UpdateViews() { }
}
