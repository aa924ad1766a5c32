using Tarrowind.Clans.Chat.Messages;

namespace Tarrowind.Clans.Chat;

/// <summary>
/// A chat with its newest message at the bottom. Older pages are fetched as the player scrolls up, and only the messages in
/// sight have a view.
/// </summary>
/// <typeparam name="T">The kinds of its items.</typeparam>
public abstract class FeedController<T> : Widget where T : struct, Enum
{
    /// <summary>Seconds before the loader appears, so that it doesn't flicker when the answer is quick.</summary>
    internal const float LoaderDelay = 0.3f;

    /// <summary>A reload loads page after page until it has this many rows: filters may leave little of a page.</summary>
    private const int MinReloadMessagesCount = 10;

    /// <summary>After this many seconds out of sight, the chat reloads when it is shown.</summary>
    private const long NextUpdateInterval = 60;

    /// <summary>Seconds between two checks for new messages while the chat is in sight.</summary>
    private const long NextLookInterval = 10;

    /// <summary>If an older page has failed to load, seconds before scrolling tries again.</summary>
    private const float RetrySeconds = 3;

    /// <summary>A delay, in seconds, that ends in the next frame.</summary>
    private const float Moment = 0.001f;

    private readonly LoaderController loader;
    private readonly MessageStorage<T> storage;
    private readonly PullToRefresh pullToRefresh;
    private readonly EmptyCap emptyFeedCap;

    private FeedRows<T>? feed;
    private long lastSeenId, nextUpdateTime;
    private double nextPageTime, nextLookTime;
    private bool isLoading;

    /// <summary>Id of the newest item in this chat. <see cref="IState.LastFeedItemId"/> also counts other chats.</summary>
    private long? newestId;

    /// <summary>A failed load has just reloaded the player's state. The next failure won't reload it again.</summary>
    private bool hasDoubted;

    /// <summary>Counts the loads, so that only the answer to the latest one is used.</summary>
    private int loads;

    /// <param name="views">Functions that create the views, by kind of item. Kinds without one aren't shown.</param>
    protected FeedController(ClansContext context, LoaderController loader, MessageViews<T> views)
    {
        Context = context;
        this.loader = loader;
        Active = false;
        Commands = new ChatCommandHandler<T>(context, this, loader);
        storage = new MessageStorage<T>(views, Commands, (view, index) => view.SetData(Rows[index]!, IsOwn(Rows[index]!)),
            (view, index) => view.FeedItem.id == Rows[index]!.id);
        List = new LongList(index => storage.KindOf(Rows[index]), ListDirection.Up)
        {
            Spacing = 4, Padding = new Insets(0, 5, 0, 4),
            Children =
            [
                emptyFeedCap = new EmptyCap(Sprites.Icons.Chat, EmptyText) { Active = false },
                new ScrollRail { Margins = new Insets(-8, 5, 2, 5) },
                new ScrollButtonControl { Icon = Sprites.Icons.Down },
            ],
        };
        List.Changed += LoadNextPageNearTop;
        pullToRefresh = List.AddComponent(new PullToRefresh(List));
        pullToRefresh.OnRefreshStarted += OnPulled;
    }

    public ChatCommandHandler<T> Commands { get; }

    /// <summary>The list of messages. Each subclass adds and positions it.</summary>
    public LongList List { get; }

    /// <summary>Newest first. Null is the line between new and seen messages.</summary>
    public IReadOnlyList<FeedItem<T>?> Rows => feed?.Rows ?? [];

    /// <summary>The messages are out of date, so showing the chat reloads them.</summary>
    protected bool NeedToReload { get; set; } = true;

    protected ClansContext Context { get; }

    protected IState State => Context.State;

    /// <summary>The chat was loaded and has nothing to show.</summary>
    protected bool IsEmpty => emptyFeedCap.Active;

    protected abstract Phrase EmptyText { get; }

    public void Show()
    {
        if (IsRunning)
            ReloadIfDue();
        else
            Active = true;
    }

    public void Hide() => Active = false;

    /// <summary>Removes all messages, and ignores loads in progress.</summary>
    public virtual void Clear()
    {
        loads++;
        feed = null;
        newestId = null;
        List.Count = 0;
        NeedToReload = true;
        emptyFeedCap.Active = false;
        EndLoad();
    }

    /// <summary>Reloads the chat. The old messages stay until the new ones have been loaded.</summary>
    /// <param name="updateLastFeedId">Whether to mark everything shown so far as seen.</param>
    /// <param name="showLoader">False if something else indicates the load.</param>
    public virtual void ReloadFeed(bool updateLastFeedId, bool showLoader)
    {
        if (IsGone)
            return;

        NeedToReload = false;
        if (updateLastFeedId)
            lastSeenId = newestId ??= State.LastFeedItemId;
        if (showLoader)
            loader.ShowAfterDelay(this, LoaderDelay);
        LoadFeed(NoRows()).Forget();
    }

    /// <summary>
    /// Call this in every frame while the player has the chat in view. It loads new messages in the background, but never moves a
    /// chat that is scrolled up.
    /// </summary>
    public void KeepUp()
    {
        // Being in view postpones the reload, but doesn't cancel one that is already due after a long absence.
        if (Context.Core.Now < nextUpdateTime)
            nextUpdateTime = Context.Core.Now + NextUpdateInterval;
        if (!IsRunning || feed == null || isLoading || !IsAtNewest || Stage.Clock.RealNow < nextLookTime)
            return;

        // All new messages are loaded. Without a line below them, the player has seen them all.
        if (feed.HasAllNews && feed.Rows is [{ } newest, ..] && !feed.Rows.Contains(null))
            lastSeenId = newest.id;
        LoadFeed(NoRows(), isQuiet: true).Forget();
    }

    /// <summary>Repeats the load that has failed.</summary>
    public void Retry()
    {
        if (NeedToReload || feed == null)
            ReloadFeed(updateLastFeedId: false, showLoader: true);
        else
            LoadFeed(feed).Forget();
    }

    /// <returns>Whether the message has arrived.</returns>
    public abstract Task<bool> SendMessageRequest(ChatMessage message);

    /// <summary>
    /// Sends something to this chat and shows it, or warns the player that it wasn't sent. Shows no loader, which would block the
    /// keyboard while the player is writing the next message.
    /// </summary>
    /// <param name="name">For the log.</param>
    /// <param name="send">Not called while the player's state is out of date: they may no longer be allowed to write.</param>
    /// <returns>Whether the message has arrived.</returns>
    protected async Task<bool> Post(string name, Func<Task<Reply<NetworkSuccessAnswer>>> send)
    {
        Reply<NetworkSuccessAnswer> reply = State.Validated ? await send() : Failure.Unknown;
        var hasArrived = !Context.Failed(name, reply) && reply.Value!.success;
        // Warns even if the window has been reopened since: the unsent message is back in its field.
        if (!hasArrived && Context.Core.IsClansShowed)
            Context.Warn(Texts.ClansNotifErrorSendMessage);
        if (IsGone)
            return hasArrived;

        if (hasArrived)
        {
            Stage.Sound.Play(Sounds.MessageSent);
            ReloadFeed(updateLastFeedId: true, showLoader: false);
        }
        else if (!State.Validated)
            CheckStateForValidity();

        return hasArrived;
    }

    /// <summary>Call this when there may be more to show. The chat reloads once the player is at its newest message.</summary>
    protected void LookAgain() => nextLookTime = 0;

    protected abstract Task<Reply<IReadOnlyList<FeedItem<T>>>> LoadPage(int page);

    /// <summary>Reloads the player's state, which has turned out to be out of date.</summary>
    protected abstract void CheckStateForValidity();

    /// <summary>Called when the player should notice that a load has failed. May offer a <see cref="Retry"/>.</summary>
    protected abstract void OnLoadFeedFailed();

    protected abstract bool IsShown(FeedItem<T> item);

    /// <summary>The players in an item, whose profiles are loaded before it is shown.</summary>
    protected virtual IEnumerable<string> PlayersOf(FeedItem<T> item) => [item.playerId];

    protected virtual bool IsOwn(FeedItem<T> item) => item.playerId == State.Game.PlayerId;

    /// <summary>Whether the item is something the player did. If so, they have seen all earlier items.</summary>
    protected virtual bool IsDeed(FeedItem<T> item) => IsOwn(item);

    protected virtual void OnPulled() => ReloadFeed(updateLastFeedId: true, showLoader: false);

    protected override void OnEnabled() => ReloadIfDue();

    private bool IsAtNewest => List.Scrolled < 1;

    private FeedRows<T> NoRows() => new(lastSeenId, IsDeed, item => storage.HasView(item) && IsShown(item));

    private void ReloadIfDue()
    {
        if (NeedToReload || !isLoading && Context.Core.Now >= nextUpdateTime)
            ReloadFeed(updateLastFeedId: true, showLoader: true);
        else
            List.Refresh();
    }

    private void LoadNextPageNearTop()
    {
        // Loads two screens ahead, so that the player doesn't run into the end of the loaded messages.
        var isNearTop = List.ContentSize.Y - List.Scrolled < List.Height * 3;
        if (isNearTop && !isLoading && feed is { PagesEnded: false } && Stage.Clock.RealNow >= nextPageTime)
            LoadFeed(feed).Forget();
    }

    /// <summary>Adds a page to the current rows, or loads new rows that replace them.</summary>
    /// <param name="rows">The current rows, or new ones.</param>
    /// <param name="isQuiet">
    /// Loads in the background: keeps the scroll position, and ignores failures unless the player's state is out of date.
    /// </param>
    private async Task LoadFeed(FeedRows<T> rows, bool isQuiet = false)
    {
        var load = ++loads;
        var reloading = rows != feed;
        isLoading = true;
        // Set before the load, so that it doesn't undo a LookAgain that comes during the load.
        if (reloading)
            nextLookTime = Stage.Clock.RealNow + NextLookInterval;
        do
        {
            var page = await LoadPage(rows.Page + 1);
            if (page.Value is { } items && IsWanted())
            {
                // Parsing a page and building its rows would take too long for one frame.
                var nextFrame = Stage.DelayReal(Moment);
                Context.Failed("ValidateFeedProfiles", await State.ProfileCache.LoadPlayersAsync(items.SelectMany(PlayersOf)));
                await nextFrame;
            }

            if (!IsWanted())
                return;

            if (Context.Failed(nameof(OnLoadFeedFailed), page))
            {
                Fail(reloading, isQuiet);
                return;
            }

            rows.AddPage(page.Value!);
            // Keeps the older rows, unless a reload is still due: they may be from before a change of filters or country.
            if (isQuiet && rows.Page == 1 && !NeedToReload)
                rows.Continue(feed!);
        }
        while (reloading && rows.Rows.Count < MinReloadMessagesCount && !rows.PagesEnded);

        nextUpdateTime = Context.Core.Now + NextUpdateInterval;
        if (isQuiet && !IsAtNewest)
        {
            LookAgain();
            EndLoad();
            LoadNextPageNearTop();
            return;
        }

        if (isQuiet && rows.Rows.Any(item => item?.id > newestId && !IsOwn(item)))
            Stage.Sound.Play(Sounds.Message);
        newestId = Math.Max(newestId ?? 0, rows.Newest);

        // Emptying the list makes it start again at the newest message.
        if (reloading && !IsAtNewest)
            List.Count = 0;
        feed = rows;
        List.Count = rows.Rows.Count;
        if (reloading)
            List.Refresh();
        emptyFeedCap.Active = Rows.Count == 0;
        hasDoubted = false;
        EndLoad();
        if (!reloading)
            LoadNextPageNearTop();

        bool IsWanted() => load == loads && !IsGone;
    }

    private void Fail(bool reloading, bool isQuiet)
    {
        nextUpdateTime = Context.Core.Now + NextUpdateInterval;
        nextPageTime = Stage.Clock.RealNow + RetrySeconds;
        EndLoad();
        if (isQuiet && State.Validated)
            return;

        NeedToReload |= reloading;
        OnLoadFeedFailed();
        hasDoubted = !State.Validated && !hasDoubted;
        if (hasDoubted)
            CheckStateForValidity();
        else
            Context.Warn(Texts.ClansNotifErrorLoadFeed);
    }

    private void EndLoad()
    {
        isLoading = false;
        loader.Hide(this);
        pullToRefresh.FinishRefresh();
    }
}
