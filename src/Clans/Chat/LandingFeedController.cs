/*
 * Runs the clan's chat on top of FeedController, supplying its pages through LoadPage and its
 * rules for single items through overrides such as IsShown and IsOwn. A loaded page also updates
 * the pinned message, and the first page goes to FollowMembers, which may have the clan's counters
 * checked. OnCreated subscribes to the player's state and OnDestroyed undoes it; the events mark
 * the feed as outdated, clear it for another clan or react to new stickers. clanId tells a real
 * change of clan from a repeat, and a current reply from a late one.
 */
using Tarrowind.Clans.Chat.Actions;
using Tarrowind.Clans.Chat.Input;
using Tarrowind.Clans.Chat.Messages;

namespace Tarrowind.Clans.Chat;

/// <summary>The clan's chat, with its pinned message, filters, resource button, input and stickers.</summary>
public sealed class LandingFeedController : FeedController<ClanChatFeedItemType>
{
    private const float WellWidth = 403, WellHeight = 264, BelowPinnedBar = 31;

    private readonly Action checkValidity;
    private readonly FeedFilterController feedFilter;
    private readonly PinnedMessageBarController pinnedBar;
    private readonly Column errorCap;
    private string? clanId;

    /// <summary>Id of the latest item that reported a change of members; null until the chat's first load.</summary>
    private long? lastMembersNotice;

    /// <summary>
    /// Set by a pull and used up by the next first page, in FollowMembers.
    /// </summary>
    private bool isPulled;

    /// <param name="checkValidity">Reloads the player's state if it isn't up to date.</param>
    public LandingFeedController(ClansContext context, LoaderController loader, Action checkValidity)
        : base(context, loader, MessageBuilder.ClanChatMessages)
    {
        this.checkValidity = checkValidity;
        var customActions = context.FeedCustomActionController?.Invoke(context) ?? new SimpleFeedCustomActionController();
        Size = new Vector2(WellWidth, 301);
        Add(new Well().FromTop(0, 0, WellWidth, WellHeight));
        Add(List);
        Add(errorCap = new Column
        {
            Active = false, Spacing = Theme.WideGap,
            Children =
            [
                new Label(Texts.ClansErrorCommonDescription) { Style = Theme.Name, Align = Align.Center, MaxWidth = 280 },
                new Button(Texts.ClansUiRetry, Retry) { Icon = Sprites.Icons.Refresh, Height = Theme.SmallButton },
            ],
        }.FromTop(0, 0, WellWidth, WellHeight));
        Add(pinnedBar = new PinnedMessageBarController(Commands)).FromTop(4, 5, 361, WellHeight - 10);
        Add(feedFilter = new FeedFilterController(context.Core)).FromTop(371, 3, 28, 28);
        Add(Chating = new ClanChatChatingControl(context, this,
            new RequestController(Commands, customActions), new FeedCustomActionButtonController(customActions)));

        feedFilter.FilterToggleValueChanged += () => ReloadFeed(updateLastFeedId: false, showLoader: true);
        // Also gives the list its position, which nothing before this has set.
        ShowPinned(null);
    }

    public ClanChatChatingControl Chating { get; }

    /// <summary>The pinned item, as of the last loaded page.</summary>
    public ClanChatFeedItem? CurrentFixedMessage { get; private set; }

    protected override Phrase EmptyText => Texts.ClansChatEmpty;

    public override Task<bool> SendMessageRequest(ChatMessage message) =>
        Post("Send Message Fail", () => Context.Core.SendMessage(message));

    public Task<bool> SendSticker(string stickerId) =>
        Commands.WithLoader(Post("Send Sticker Fail", () => Context.Core.SendSticker(stickerId)));

    public override void Clear()
    {
        base.Clear();
        Chating.ShowDraft();
        errorCap.Active = false;
        // Makes the next clan's first page a starting point for FollowMembers instead of a change.
        lastMembersNotice = null;
        ShowPinned(null);
    }

    public override void ReloadFeed(bool updateLastFeedId, bool showLoader)
    {
        errorCap.Active = false;
        base.ReloadFeed(updateLastFeedId, showLoader);
    }

    protected override async Task<Reply<IReadOnlyList<FeedItem<ClanChatFeedItemType>>>> LoadPage(int page)
    {
        // The clan can change during the request. A late reply then leaves the new clan's pinned
        // message and lastMembersNotice alone.
        var askedFor = clanId;
        var reply = await Context.Core.GetTimeline(page, feedFilter.ServerFilters);
        if (reply.Value is { } timeline && !IsGone && clanId == askedFor)
        {
            ShowPinned(timeline.PinnedItem);
            if (page == 1)
                FollowMembers(timeline);
        }

        return reply.Select(static timeline => timeline.FeedItems);
    }

    protected override void OnPulled()
    {
        // Comes before the base call, so that a load started there finds it set.
        isPulled = true;
        base.OnPulled();
    }

    protected override void CheckStateForValidity() => checkValidity();

    protected override void OnLoadFeedFailed()
    {
        // Rows that are already loaded stay readable, so the error appears only if there are none.
        errorCap.Active = Rows.Count == 0 && !IsEmpty;
        pinnedBar.Hide();
    }

    /// <summary>
    /// Hides a sticker message whose sticker the storage doesn't know, and all of them if there is
    /// no storage. LookAgain is called when the stickers are updated, as the answer may differ by
    /// then.
    /// </summary>
    protected override bool IsShown(FeedItem<ClanChatFeedItemType> item) => !feedFilter.Hides(item)
        && (item.feedType != ClanChatFeedItemType.StickerMessage
            || State.StickersStorage?.GetStickerData(InfoOf(item).stickerId) != null);

    protected override IEnumerable<string> PlayersOf(FeedItem<ClanChatFeedItemType> item) =>
        [item.playerId, InfoOf(item).moderatorId, .. InfoOf(item).playerScores?.Select(static row => row.id) ?? []];

    /// <summary>
    /// Also counts what the player did to somebody else: when they promote a member, playerId is
    /// the member and moderatorId is the player.
    /// </summary>
    protected override bool IsOwn(FeedItem<ClanChatFeedItemType> item) =>
        base.IsOwn(item) || InfoOf(item).moderatorId == State.Game.PlayerId;

    protected override bool IsDeed(FeedItem<ClanChatFeedItemType> item) => IsOwn(item) && item.feedType.IsDeed();

    protected override void OnCreated()
    {
        // Taken before ClanChanged is subscribed, so that a first event for the same clan doesn't
        // clear the chat.
        clanId = State.Clan?.Id;
        State.OnClanChanged += ClanChanged;
        State.OnUserPerformImportantAction += MarkOutdated;
        State.Warehouse?.OnResourceRequested += MarkOutdated;
        State.StickersStorage?.OnStickersUpdated += LookAgain;
        // Comes after the subscription, so that an update raised during the load isn't missed.
        State.StickersStorage?.LoadStickersFromCache();
    }

    protected override void OnDestroyed()
    {
        // The events would otherwise keep a reference to this controller and go on calling it.
        State.OnClanChanged -= ClanChanged;
        State.OnUserPerformImportantAction -= MarkOutdated;
        State.Warehouse?.OnResourceRequested -= MarkOutdated;
        State.StickersStorage?.OnStickersUpdated -= LookAgain;
        State.StickersStorage?.UnloadCachedStickers();
    }

    private static ClanChatFeedInfo InfoOf(FeedItem<ClanChatFeedItemType> item) => ((ClanChatFeedItem)item).info;

    /// <summary>
    /// Reloads the clan in the background when the chat reports a change of members or roles. Also does so when the player
    /// pulls to refresh, as the chat doesn't report new scores.
    /// </summary>
    private void FollowMembers(ClanChatFeed newest)
    {
        // Appending the last notice keeps Max from failing on a page without such items, and the
        // value from falling back. On the first load the comparison with null is false, so ids 40
        // and 52 merely store 52; a later 57 is greater and has the counters checked.
        var notice = newest.FeedItems.Where(static item => item.feedType.ChangesMembers()).Select(static item => item.id)
            .Append(lastMembersNotice ?? 0).Max();
        if (isPulled || notice > lastMembersNotice)
            Context.Core.CheckCounters();
        lastMembersNotice = notice;
        isPulled = false;
    }

    private void MarkOutdated() => NeedToReload = true;

    /// <summary>Ignores the same clan: every validation sets it again, which mustn't clear the chat.</summary>
    private void ClanChanged(Clan? clan)
    {
        if (clan?.Id != clanId)
            Clear();
        clanId = clan?.Id;
    }

    private void ShowPinned(ClanChatFeedItem? item)
    {
        CurrentFixedMessage = item;
        var text = item?.info.message ?? "";
        if (text == "")
            pinnedBar.Hide();
        else
            pinnedBar.Show(text);

        // The list's bottom edge stays at 263 either way: 2 + 261 without a pinned text, 31 + 232
        // with one.
        var top = text == "" ? 2 : BelowPinnedBar;
        List.FromTop(1, top, WellWidth - 2, WellHeight - 1 - top);
    }
}
