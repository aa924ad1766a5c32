namespace Tarrowind.Clans.Chat.Messages;

/// <summary>Tells a chat's list the kind of view for each item. The list keeps the spare views of each kind.</summary>
public sealed class MessageStorage<T>(MessageViews<T> views, ChatCommandHandler<T> commands, Action<Message<T>, int> show,
    Func<Message<T>, int, bool> isShowing) where T : struct, Enum
{
    private readonly ItemKind divider = new ItemKind<NewMessagesLineAnimator>(static () => new(), static (_, _) => { });

    private readonly Dictionary<T, ItemKind> messageByType = views.ToDictionary(
        static view => view.Key, ItemKind (view) => new ItemKind<Message<T>>(() => view.Value(commands), show, isShowing));

    public bool HasView(FeedItem<T> item) => messageByType.ContainsKey(item.feedType);

    /// <param name="item">Null for the line under what was seen before.</param>
    public ItemKind KindOf(FeedItem<T>? item) => item == null ? divider : messageByType[item.feedType];
}
