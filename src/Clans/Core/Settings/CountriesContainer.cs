namespace Tarrowind.Clans;

/// <param name="Name">The country's code in lower case, which is also the text key of its name.</param>
public sealed record CountryFlag(string Name, SpriteId Picture);

/// <summary>The flags: "any country" first, then the one for an unknown country, then all others by their codes.</summary>
public sealed class CountriesContainer
{
    public const int DefaultCountryIndex = 1;

    private readonly CountryFlag[] countries;
    private readonly Func<string, bool> hasText;

    /// <param name="json">Lists the codes of the flags.</param>
    /// <param name="hasText">Whether there is a text with this key.</param>
    public CountriesContainer(JSONNode json, Func<string, bool> hasText)
    {
        this.hasText = hasText;
        AnyCountry = json["any"].TextOr("any");
        DefaultCountry = json["default"].TextOr("unk");
        countries = Sort(json["codes"].Select(static code => code.TextOr("")).Union([AnyCountry, DefaultCountry])
            .Select(code => new CountryFlag(code, new SpriteId($"{json["folder"].Text}/{code}"))), []);
    }

    public string AnyCountry { get; }

    public string DefaultCountry { get; }

    public CountryFlag this[int index] => countries[index];

    /// <summary>Null for a country without a flag.</summary>
    public CountryFlag? this[string? country] => countries.ElementAtOrDefault(GetCountryIndex(country));

    /// <returns>-1 when the list has no such flag.</returns>
    public static int GetCountryIndex(CountryFlag[] list, string? country)
    {
        var name = (country == "tw" ? "cn" : country)?.ToLowerInvariant();
        return Array.FindIndex(list, flag => flag.Name == name);
    }

    public static int GetIndexOffset(bool needAnyCountry) => needAnyCountry ? 0 : 1;

    public int GetCountryIndex(string? country) => GetCountryIndex(countries, country);

    /// <summary>The country's flag, or the "unknown" one if it has none.</summary>
    public CountryFlag FlagOrDefault(string? country) => this[country] ?? countries[DefaultCountryIndex];

    /// <summary>The country's name, even if it has no flag; "unknown" for a code without a name.</summary>
    public Phrase NameOf(string? country) =>
        Phrase.Of(country?.ToLowerInvariant() is { } code && hasText(code) ? code : DefaultCountry);

    public bool IsAnyCountryFlag(string? country) => country == AnyCountry;

    /// <param name="needAnyCountry">False leaves out "any country".</param>
    /// <param name="importantCountries">Come right after the two special flags, in this order.</param>
    /// <param name="say">Translates the names, by which the rest are sorted; null sorts them by code.</param>
    public CountryFlag[] GetCountriesSorted(
        bool needAnyCountry, IEnumerable<string?>? importantCountries = null, Func<Phrase, string>? say = null) =>
        Sort(countries.Skip(GetIndexOffset(needAnyCountry)), importantCountries ?? [], say);

    private CountryFlag[] Sort(IEnumerable<CountryFlag> flags, IEnumerable<string?> important, Func<Phrase, string>? say = null)
    {
        List<string?> first = [AnyCountry, DefaultCountry, .. important];
        return [.. flags.OrderBy(flag => first.IndexOf(flag.Name) is >= 0 and var place ? place : first.Count)
            .ThenBy(flag => say?.Invoke(Phrase.Of(flag.Name)) ?? flag.Name, StringComparer.OrdinalIgnoreCase)];
    }
}
