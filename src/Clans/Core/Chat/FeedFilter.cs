namespace Tarrowind.Clans.Model.Chat;

/// <param name="Status">
/// Index of the chosen option. For 0, the server hides all items of this type; for 1, it sends only the player's own.
/// </param>
public readonly record struct FeedFilter(ClanChatFeedItemType ItemType, int Status);

/// <summary>The filters that the server applies to a page of the clan's chat.</summary>
public readonly struct FeedFilterSet(IEnumerable<FeedFilter>? filters)
{
    public IReadOnlyList<FeedFilter> Filters { get => field ?? []; } = [.. filters ?? []];

    /// <summary>The filters as form fields, in order.</summary>
    public IEnumerable<(string Name, JSONNode Value)> ToMap()
    {
        for (var i = 0; i < Filters.Count; i++)
        {
            yield return ($"filter[{i}][type]", (int)Filters[i].ItemType);
            yield return ($"filter[{i}][state]", Filters[i].Status);
        }
    }
}

/// <summary>The filters that the clan's chat offers.</summary>
public sealed class FeedFiltersConfiguration(JSONNode filters)
{
    public IReadOnlyList<FilterData> FiltersData { get; } = [.. filters.Select(static filter => new FilterData(filter))];
}

public sealed class FilterData(JSONNode json)
{
    public ClanChatFeedItemType FeedItemType { get; } = (ClanChatFeedItemType)json["item_type"].AsInt();

    /// <summary>An option's index is the status that it sets. Two options make one checkbox, labelled with the second.</summary>
    public IReadOnlyList<FilterOptionsData> Options { get; } = [.. json["options"].Select(static keys =>
        new FilterOptionsData(keys[0].TextOr(""), [.. keys.Skip(1).Select(static key => key.TextOr(""))]))];

    /// <summary>Used until the player chooses.</summary>
    public int DefaultStatus { get; } = json["default_status"].AsInt();

    /// <summary>Applied by the game to the pages it receives, not by the server.</summary>
    public bool IsLocal { get; } = json["is_local"].AsBool();

    /// <summary>Preferences key of the chosen status.</summary>
    public string SavingKey { get; } = json["saving_key"].TextOr("");
}

/// <summary>The text key of an option's label, and the keys of the texts to insert into it.</summary>
public sealed record FilterOptionsData(string OptionString, IReadOnlyList<string> AdditionalOptionStrings)
{
    public Phrase Label => Phrase.Of(OptionString, [.. AdditionalOptionStrings.Select(static key => (object)Phrase.Of(key))]);
}
