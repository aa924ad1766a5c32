/*
 * Shows the two kinds of global chat items: plain messages and clan adverts. SetData of the base
 * class stores the item and calls UpdateViews, which fills in author, clan and text; an advert
 * then also passes its info to a clan cell below the text. The cell shows the advert's own details
 * at once, asks the clan cache and fills in the rest. Views are reused, so an update has to set
 * whatever depends on the item, and a late reply is checked against the current advert.
 */
using System.Globalization;

namespace Tarrowind.Clans.Chat.Messages;

/// <summary>A message in the global chat, with its author's flag, name and clan above the text.</summary>
public class GlobalMessage : Message<GlobalChatFeedItemType>
{
    private readonly AuthorBlock author;
    private readonly ChatBubble bubble;
    private readonly Row clanContainer;
    private readonly PredefinedIconView clanIconView;
    private readonly Label clanName = new() { Style = Theme.Note with { Size = 9.5f }, MaxLines = 1, MinWidth = 0 };
    private readonly EmojiText messageText;

    public GlobalMessage(GlobalChatCommands commands) : base(commands)
    {
        // The callbacks read Item and ClanId at the click, so they follow the view to its next
        // item. Neither can be read during construction, as FeedItem is still null.
        author = new AuthorBlock(Context, PortraitSize, Theme.Text.Size, id => commands.OpenPlayerProfile(id, ClanId).Forget())
        {
            Colors = NameColors.Subscription, Flag = new FlagView(Context.Configuration.Countries, 15),
        };
        clanIconView = new PredefinedIconView(Context.Core.ClanIcons, 15);
        clanContainer = new Row { Spacing = 2, Children = [clanIconView, clanName] };
        messageText = new EmojiText(Context.Core.EmojiSpritesConfig, Theme.Text);
        var head = new Row { Spacing = 4, Children = [author.Flag, author.Name, clanContainer] };
        bubble = AddBubble(new ChatBubble(author.Portrait, head, messageText), gap: 137);
        Body.AddComponent(new ButtonWithEventData(at => commands.TryShowGlobalContextMenu(Item.playerId, ClanId, at)));
    }

    protected Column Body => bubble.Body;

    protected GlobalChatFeedItem Item => (GlobalChatFeedItem)FeedItem;

    private string? ClanId => Item.UserInClan ? Item.clanId.ToString(CultureInfo.InvariantCulture) : null;

    protected override void UpdateViews()
    {
        author.Show(Item.playerId);
        UpdateBubble(bubble);
        clanContainer.Active = Item.UserInClan;
        clanIconView.Icon = Icon.Build(Item.clanIcon);
        clanName.Text = Item.clanTitle ?? "";
        messageText.SetText(Item.feedInfo.message);
        // Leaves out the text when there is none, so an advert can consist of its clan alone.
        messageText.Active = !messageText.Text.IsEmpty;
    }
}

/// <summary>A member's advert for their clan.</summary>
public sealed class GlobalClanMessage : GlobalMessage
{
    private readonly GlobalChatClanCell clanView;

    public GlobalClanMessage(GlobalChatCommands commands) : base(commands)
    {
        clanView = new GlobalChatClanCell(commands) { FlexibleWidth = 1 };
        Body.FlexibleWidth = 1;
        Body.Add(new Row { FlexibleWidth = 1, Padding = new Insets(0, 4, 0, 4), Children = [clanView] });
    }

    protected override void UpdateViews()
    {
        base.UpdateViews();
        clanView.SetData(Item.feedInfo);
    }
}

/// <summary>The clan in an advert. Details that the advert lacks are added once the clan has been loaded.</summary>
public sealed class GlobalChatClanCell : ClanBlockView
{
    private readonly ClansContext context;
    private readonly Button joinClanButton;
    /// <summary>
    /// Null until the first SetData, which has to run before ClanId is read.
    /// </summary>
    private GlobalChatFeedInfo info = null!;

    public GlobalChatClanCell(GlobalChatCommands commands) : base(commands.Context)
    {
        context = commands.Context;
        joinClanButton = Add(new Button(default, () => commands.OpenPlayerClan(ClanId).Forget()) { Size = new Vector2(88, 36) });
    }

    private string ClanId => info.clanId.ToString(CultureInfo.InvariantCulture);

    public void SetData(GlobalChatFeedInfo info)
    {
        this.info = info;
        // A score equal to the requirement is enough: with 1000 asked, 999 shows the required
        // amount on a neutral button and 1000 shows the join text. Either way a click opens the
        // clan.
        var isTooHigh = context.State.ProfileCache.LocalPlayer.Score < info.clanJoinRequirement;
        (joinClanButton.Look, joinClanButton.Icon) = isTooHigh
            ? (ButtonLook.Neutral, context.Settings.scoreIconPack.SmallIcon)
            : (ButtonLook.Go, SpriteId.None);
        joinClanButton.Text = isTooHigh ? AmountUtils.ToPrettyString(info.clanJoinRequirement) : Texts.ClansJoin;
        joinClanButton.Active = !context.State.IsUserClan(ClanId);
        UpdateViews(null);
        LoadClan(info).Forget();
    }

    private async Task LoadClan(GlobalChatFeedInfo wanted)
    {
        // ClanId is read before the wait, while info is still the wanted one. Afterwards the cell
        // may show another advert, whose details mustn't be overwritten. If loading fails, the
        // advert's own details stay.
        var reply = await context.State.ClanCache.LoadClanAsync(ClanId);
        if (!context.Failed("ClanNotLoaded", reply) && wanted == info && !IsGone)
            UpdateViews(reply.Value);
    }

    /// <summary>
    /// The loaded clan wins over the advert for country and member count: 20 members in the advert
    /// become 23 if the clan says so. Until it's loaded, score and capacity are null and the clan
    /// counts as public.
    /// </summary>
    private void UpdateViews(Clan? clan) => SetData(
        Icon.Build(info.clanIcon), info.clanTitle ?? "", clan?.Country ?? info.clanCountry,
        info.clanLocalPlace, clan?.Score, clan?.Amount ?? info.clanAmountUsers, clan?.Capacity, clan?.IsPublic ?? true);
}
