/*
 * Offers two dropdowns, one for the place and one for the period, and turns their indexes into
 * TopType and DateType by a cast. The owner calls ResetTopType to fill the place options, which
 * start empty, and listens to the two events for choices.
 */
namespace Tarrowind.Clans.Screens.Tops;

/// <summary>Selects whom a ranking covers, and over what period. The options are in the order of their enums.</summary>
public sealed class ClanTopFilterSelectorController : Column
{
    private readonly CountriesContainer countries;
    private readonly List<Option> places = [];
    private readonly Dropdown topTypeSelector;

    public ClanTopFilterSelectorController(CountriesContainer countries)
    {
        this.countries = countries;
        Spacing = 5;
        ExpandWidth = true;
        topTypeSelector = Add(new Dropdown(places));
        var dateSelector = Add(new Dropdown([new(Texts.ClansTopAllTime), new(Texts.ClansTopWeekly), new(Texts.ClansTopDaily)])
        {
            Index = (int)DateType.AllTime,
        });
        topTypeSelector.Changed += index => TopTypeChanged?.Invoke((TopType)index);
        dateSelector.Changed += index => DateTypeChanged?.Invoke((DateType)index);
    }

    public event Action<TopType>? TopTypeChanged;
    public event Action<DateType>? DateTypeChanged;

    public TopType TopType => (TopType)topTypeSelector.Index;

    /// <summary>Updates the options and the selected one without raising an event.</summary>
    public void ResetTopType(TopType topType, string? localCountry, bool offersRecommendations)
    {
        // The names depend on the country passed in, so the options are rebuilt on each call, and
        // before the index that refers to them is set.
        places.Clear();
        places.Add(new Option(countries.NameOf(localCountry), countries.FlagOrDefault(localCountry).Picture, LetterCase.Upper));
        places.Add(new Option(Texts.ClansTopWorld));
        // Recommendations come last, so leaving them out doesn't shift the indexes of the other
        // two.
        if (offersRecommendations)
            places.Add(new Option(Texts.ClansTopRecommended));
        // Raising the event here would send the page's own update back to it as if the player had
        // chosen.
        topTypeSelector.SetQuietly((int)topType);
    }
}
