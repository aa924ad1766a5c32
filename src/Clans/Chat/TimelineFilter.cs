namespace Tarrowind.Clans.Chat;

public enum BasicFilterEnum
{
    Hide = 0,
    Show = 1,
}

public enum ExtendedFilterEnum
{
    Hide = 0,
    ShowMyMessages = 1,
    ShowAll = 2,
}

/// <summary>The player's filter setting for one kind of item in the clan's chat, stored on this device.</summary>
public sealed class TimelineFilter(FilterData data, Preferences preferences)
{
    public FilterData Data => data;

    /// <summary>Whether the status is an <see cref="ExtendedFilterEnum"/> instead of a <see cref="BasicFilterEnum"/>.</summary>
    public bool IsExtended => data.Options.Count > 2;

    public int Status
    {
        get => preferences.Int(data.SavingKey) is { } stored and >= 0 && stored < data.Options.Count
            ? stored : data.DefaultStatus;
        set => preferences.Set(data.SavingKey, value);
    }

    public bool NeedsToBeFiltered => Status != (IsExtended ? (int)ExtendedFilterEnum.ShowAll : (int)BasicFilterEnum.Show);

    /// <returns>Whether to hide the item from this player.</returns>
    public bool CheckFeedItem(FeedItem<ClanChatFeedItemType> item, string playerId) =>
        item.feedType == data.FeedItemType && NeedsToBeFiltered
        && (Status != (int)ExtendedFilterEnum.ShowMyMessages || item.playerId != playerId);
}
