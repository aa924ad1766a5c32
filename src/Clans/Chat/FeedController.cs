using Tarrowind.Clans.Chat.Messages;

namespace Tarrowind.Clans.Chat;

/// <summary>
/// A chat with its newest message at the bottom. Older pages are fetched as the player scrolls up, and only the messages in
/// sight have a view.
/// </summary>
/// <typeparam name="T">The kinds of its items.</typeparam>
public abstract class FeedController<T> : Widget where T : struct, Enum
{
    /// <summary>Seconds. An answer that comes sooner is shown without the flicker of a loader.</summary>
    internal const float LoaderDelay = 0.3f;

    /// <summary>A reload asks for page after page until it has so many rows: filters may leave little of a page.</summary>
    private const int MinReloadMessagesCount = 10;

    /// <summary>Seconds out of sight after which the chat is loaded anew.</summary>
    private const long NextUpdateInterval = 60;

    /// <summary>Seconds after which a chat in sight looks for new messages.</summary>
    private const long NextLookInterval = 10;

    /// <summary>Seconds before scrolling asks again for an older page that has failed.</summary>
    private const float RetrySeconds = 3;

    /// <summary>Seconds, less than any frame. A delay of none would end in the frame in which a reply has come.</summary>
    private const float Moment = 0.001f;

    private readonly LoaderController loader;
    private readonly MessageStorage<T> storage;
    private readonly PullToRefresh pullToRefresh;
    private readonly EmptyCap emptyFeedCap;

    private FeedRows<T>? feed;
    private long lastSeenId, nextUpdateTime;
    private double nextPageTime, nextLookTime;
    private bool isLoading;

    /// <summary>The newest item that this chat has loaded. The state's number is raised by the other chats too.</summary>
    private long? newestId;

    /// <summary>The last failed load has started a validation. That reloads the chat, which must not start another.</summary>
    private bool hasDoubted;

    /// <summary>Counts the loads. Only the answers of the last one are wanted.</summary>
    private int loads;

    /// <param name="views">How to make the view of each kind of item. Other kinds are not shown.</param>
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

    /// <summary>Each kind of chat puts it in its place.</summary>
    public LongList List { get; }

    /// <summary>Newest first; null is the line under what was seen before.</summary>
    public IReadOnlyList<FeedItem<T>?> Rows => feed?.Rows ?? [];

    /// <summary>What stands there is out of date, and showing the chat again loads it anew.</summary>
    protected bool NeedToReload { get; set; } = true;

    protected ClansContext Context { get; }

    protected IState State => Context.State;

    /// <summary>The chat was loaded and has no messages.</summary>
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

    /// <summary>Forgets all messages, and those that are on their way.</summary>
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

    /// <summary>The old messages stay until the new ones are there.</summary>
    /// <param name="updateLastFeedId">All that the player was shown so far is no longer new.</param>
    /// <param name="showLoader">False where something else shows the wait.</param>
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
    /// In every frame in which the player has the chat before them. It brings what others have written, unseen, but never moves
    /// a chat that was scrolled back.
    /// </summary>
    public void KeepUp()
    {
        // A chat in sight is not out of date. After an absence it is, until it is loaded anew.
        if (Context.Core.Now < nextUpdateTime)
            nextUpdateTime = Context.Core.Now + NextUpdateInterval;
        if (!IsRunning || feed == null || isLoading || !IsAtNewest || Stage.Clock.RealNow < nextLookTime)
            return;

        // The line under what was seen stays where it is, also on a page that is not loaded yet. Without one, all has been seen.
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

    /// <returns>Whether it has arrived.</returns>
    public abstract Task<bool> SendMessageRequest(ChatMessage message);

    /// <summary>
    /// Sends something to this chat and shows it, or tells the player that it was not sent. There is no loader, as the player may
    /// be writing the next message: a loader takes the keys.
    /// </summary>
    /// <param name="name">For the log.</param>
    /// <param name="send">Not called while it is in doubt whether the player may write.</param>
    /// <returns>Whether it has arrived.</returns>
    protected async Task<bool> Post(string name, Func<Task<Reply<NetworkSuccessAnswer>>> send)
    {
        Reply<NetworkSuccessAnswer> reply = State.Validated ? await send() : Failure.Unknown;
        var hasArrived = !Context.Failed(name, reply) && reply.Value!.success;
        // In the next window too, if there is one by now: its field has the message again.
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

    /// <summary>There may be more to show: the chat is loaded anew as soon as the player is at its newest message.</summary>
    protected void LookAgain() => nextLookTime = 0;

    protected abstract Task<Reply<IReadOnlyList<FeedItem<T>>>> LoadPage(int page);

    /// <summary>The server doubts what we know of the player's membership.</summary>
    protected abstract void CheckStateForValidity();

    /// <summary>Offers <see cref="Retry"/>.</summary>
    protected abstract void OnLoadFeedFailed();

    protected abstract bool IsShown(FeedItem<T> item);

    /// <summary>Their profiles are loaded before the item is shown.</summary>
    protected virtual IEnumerable<string> PlayersOf(FeedItem<T> item) => [item.playerId];

    protected virtual bool IsOwn(FeedItem<T> item) => item.playerId == State.Game.PlayerId;

    /// <summary>What the player did themselves, and not what the game tells of them.</summary>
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
        // Two screens ahead, so that the player does not meet the end of what is loaded.
        var isNearTop = List.ContentSize.Y - List.Scrolled < List.Height * 3;
        if (isNearTop && !isLoading && feed is { PagesEnded: false } && Stage.Clock.RealNow >= nextPageTime)
            LoadFeed(feed).Forget();
    }

    /// <summary>Adds a page to the rows that are shown, or fills new ones, which then take their place.</summary>
    /// <param name="rows">Those that are shown, or new ones.</param>
    /// <param name="isQuiet">Nobody has asked for it: a failure is passed over, and the player's place is kept.</param>
    private async Task LoadFeed(FeedRows<T> rows, bool isQuiet = false)
    {
        var (load, reloading) = (++loads, rows != feed);
        isLoading = true;
        // Not at its end: what asks for another look meanwhile may have come too late for this one.
        if (reloading)
            nextLookTime = Stage.Clock.RealNow + NextLookInterval;
        do
        {
            var page = await LoadPage(rows.Page + 1);
            if (page.Value is { } items && IsWanted())
            {
                // Reading a page and building its rows are too much for one frame.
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
            // After a failed reload the old rows may be those of other filters, or of another country.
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

        // Emptied, the list begins anew at the newest message.
        if (reloading && !IsAtNewest)
            List.Count = 0;
        (feed, List.Count) = (rows, rows.Rows.Count);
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
