namespace Tarrowind.Clans.Chat.Messages;

/// <summary>Selects the kind of view for each item in a chat's list. The list reuses views of the same kind.</summary>
public sealed class MessageStorage<T>(MessageViews<T> views, ChatCommandHandler<T> commands, Action<Message<T>, int> show,
    Func<Message<T>, int, bool> isShowing) where T : struct, Enum
{
    private readonly ItemKind divider = new ItemKind<NewMessagesLineAnimator>(static () => new(), static (_, _) => { });

    private readonly Dictionary<T, ItemKind> messageByType = views.ToDictionary(
        static view => view.Key, ItemKind (view) => new ItemKind<Message<T>>(() => view.Value(commands), show, isShowing));

    public bool HasView(FeedItem<T> item) => messageByType.ContainsKey(item.feedType);

    /// <param name="item">Null for the line between new and seen messages.</param>
    public ItemKind KindOf(FeedItem<T>? item) => item == null ? divider : messageByType[item.feedType];
}
