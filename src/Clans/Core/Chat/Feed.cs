namespace Tarrowind.Clans.Model.Chat;

/// <summary>One page of a chat.</summary>
/// <typeparam name="T">The kinds of its items.</typeparam>
public interface IFeed<T> where T : struct, Enum
{
    /// <summary>Newest first.</summary>
    IReadOnlyList<FeedItem<T>> FeedItems { get; }
}

public abstract class Feed<T>(IEnumerable<FeedItem<T>> read) : IFeed<T> where T : struct, Enum
{
    private readonly List<FeedItem<T>> items = [.. read];

    public IReadOnlyList<FeedItem<T>> FeedItems => items;
}

public abstract class FeedItem<T>(JSONNode node, T feedType) where T : struct, Enum
{
    public readonly long id = node["id"].AsLong(), date = node["date"].AsLong();

    /// <summary>Id of the player whom the item is from or about.</summary>
    public readonly string playerId = node["player_id"].TextOr("");

    /// <summary>May be a value that this version doesn't know.</summary>
    public readonly T feedType = feedType;

    /// <summary>Whether the item is a text message from a player.</summary>
    public abstract bool IsAnyMessage();
}
