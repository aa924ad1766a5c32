namespace Tarrowind.Clans.Chat.Messages;

/// <summary>The view of a chat item. The list reuses it for other items of the same kind as the player scrolls.</summary>
public abstract class Message<T> : Column where T : struct, Enum
{
    protected const float PortraitSize = 34;

    protected Message(ChatCommandHandler<T> commands)
    {
        CommandHandler = commands;
        Padding = new Insets(6, 0, 12, 0);
    }

    public FeedItem<T> FeedItem { get; private set; } = null!;

    protected bool IsPlayerMessage { get; private set; }

    protected ChatCommandHandler<T> CommandHandler { get; }

    protected ClansContext Context => CommandHandler.Context;

    protected IState State => Context.State;

    protected Phrase SentAt => ValidateHelper.ToMessageDate(FeedItem.date, Stage.Platform.Date.LocalTimeZone);

    public void SetData(FeedItem<T> item, bool isPlayerMessage)
    {
        FeedItem = item;
        IsPlayerMessage = isPlayerMessage;
        UpdateViews();
    }

    protected abstract void UpdateViews();

    /// <summary>Adds the bubble of a message with an author. The gap separates it from the opposite side of the chat.</summary>
    protected ChatBubble AddBubble(ChatBubble bubble, float gap)
    {
        Add(bubble);
        bubble.Padding = new Insets(0, 0, gap, 0);
        return bubble;
    }

    /// <summary>Moves the bubble to its author's side, and updates its time.</summary>
    protected void UpdateBubble(ChatBubble bubble)
    {
        var gap = bubble.Padding.Left + bubble.Padding.Right;
        bubble.Padding = IsPlayerMessage ? new Insets(gap, 0, 0, 0) : new Insets(0, 0, gap, 0);
        bubble.IsOwn = IsPlayerMessage;
        bubble.SentAt = SentAt;
    }
}

public abstract class ClanChatMessage : Message<ClanChatFeedItemType>
{
    /// <summary>Leaves room for the filter button, which lies over the chat.</summary>
    protected ClanChatMessage(ClanChatCommands commands) : base(commands) => Padding = Padding with { Right = 34 };

    protected ClanChatFeedInfo Info => ((ClanChatFeedItem)FeedItem).info;

    /// <summary>Creates a player's portrait and name. The portrait opens their profile.</summary>
    protected AuthorBlock NewAuthor(float portraitSize, float letters) =>
        new(Context, portraitSize, letters, playerId => CommandHandler.OpenPlayerProfile(playerId, State.Clan));

    protected TWidget WithContextMenu<TWidget>(TWidget widget) where TWidget : Widget
    {
        widget.AddComponent(new ButtonWithEventData(at => CommandHandler.TryShowContextMenu(FeedItem, at)));
        return widget;
    }
}
