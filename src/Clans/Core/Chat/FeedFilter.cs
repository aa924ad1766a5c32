namespace Tarrowind.Clans.Model.Chat;

/// <param name="Status">
/// The place of the chosen option. To the server 0 means none of these items, 1 only the player's own.
/// </param>
public readonly record struct FeedFilter(ClanChatFeedItemType ItemType, int Status);

/// <summary>The filters that the server applies to a page of the clan's chat.</summary>
public readonly struct FeedFilterSet(IEnumerable<FeedFilter>? filters)
{
    public IReadOnlyList<FeedFilter> Filters { get => field ?? []; } = [.. filters ?? []];

    /// <summary>As fields of a form, in order.</summary>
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

    /// <summary>The place of an option is the status that it sets. Two options are one switch, named after the second.</summary>
    public IReadOnlyList<FilterOptionsData> Options { get; } = [.. json["options"].Select(static keys =>
        new FilterOptionsData(keys[0].TextOr(""), [.. keys.Skip(1).Select(static key => key.TextOr(""))]))];

    /// <summary>Until the player chooses.</summary>
    public int DefaultStatus { get; } = json["default_status"].AsInt();

    /// <summary>It is applied to the pages that arrive, and the server never hears of it.</summary>
    public bool IsLocal { get; } = json["is_local"].AsBool();

    /// <summary>The name of its status in the preferences.</summary>
    public string SavingKey { get; } = json["saving_key"].TextOr("");
}

/// <summary>The keys of an option's text and of the texts that are filled into it.</summary>
public sealed record FilterOptionsData(string OptionString, IReadOnlyList<string> AdditionalOptionStrings)
{
    public Phrase Label => Phrase.Of(OptionString, [.. AdditionalOptionStrings.Select(static key => (object)Phrase.Of(key))]);
}
