namespace Tarrowind.Clans.Model.Tops;

/// <summary>One page of a ranking.</summary>
public abstract class TopResponseBase<T> where T : class
{
    public List<T> items { get; } = [];

    /// <summary>The entry of the player or their clan, even if it is on another page.</summary>
    public T? userItem { get; protected set; }
}

public class TopResponse : TopResponseBase<Clan>
{
    public IReadOnlyList<Clan> Clans => items;

    public Clan? UserClan => userItem;

    /// <summary>The clans may come as an array or as an object's values.</summary>
    public static TopResponse Build(JSONNode data)
    {
        var top = data["country_top"].IsArray ? new WorldTopResponse(data["country_top"]) : new TopResponse();
        top.items.AddRange(data["clans"].Select(static clan => new Clan(clan)));
        top.userItem = data["user_clan"].IsAbsent() ? null : new Clan(data["user_clan"]);
        return top;
    }
}

/// <summary>A list of clans together with the ranking of countries.</summary>
public sealed class WorldTopResponse(JSONNode countryTop) : TopResponse
{
    public readonly IReadOnlyList<CountryTopEntry> countries =
        [.. countryTop.Select(static row => new CountryTopEntry(row["country"].TextOr(""), row["total"].AsDouble()))];
}

/// <param name="name">The country's code.</param>
/// <param name="total">The sum of its clans' scores.</param>
public sealed record CountryTopEntry(string name, double total) : IComparable<CountryTopEntry>
{
    /// <summary>Best first.</summary>
    public int CompareTo(CountryTopEntry? other) => other?.total.CompareTo(total) ?? 1;
}
