/*
 * Builds the column beside a ranking and redraws it for a given target and type. Show sets the
 * country, the filter options and the search button, while UpdateCountriesTop fills the list of
 * best countries whenever a reply brings one. Both end in ShowCountries, which puts either that
 * list or the banner in the same space. ClanTopRollable wraps a header so that it can be rolled up
 * during a search.
 */
namespace Tarrowind.Clans.Screens.Tops;

/// <summary>The column beside a ranking: the home country, the filters, the best countries and the search button.</summary>
public sealed class ClanTopHeaderController : Widget
{
    private const float ColumnWidth = 168;
    private const int CountrySlots = 5;

    private readonly ClansContext context;
    private readonly FlagView playerCountryImage;
    private readonly TextLine playerCountryName = new(Theme.Heading with { Case = LetterCase.Upper });
    private readonly Column countryTopContainer = new() { Align = Align.Top, Spacing = 2, ExpandWidth = true };
    private readonly ClothPlate banner;
    private readonly Button searchButton;
    /// <summary>
    /// False until a list with at least one country arrives, and again after an empty one. Until
    /// then the banner fills the space.
    /// </summary>
    private bool hasCountryTop;

    public ClanTopHeaderController(ClansContext context, Action openSearch)
    {
        this.context = context;
        Size = new Vector2(ColumnWidth, 296);
        playerCountryImage = new FlagView(context.Configuration.Countries, 30);
        banner = new ClothPlate(ClothPlate.Clan) { Children = [new Picture(Sprites.Clans.Window.Trophy)] };
        searchButton = new Button(Texts.ClansNoclanFind, openSearch) { Look = ButtonLook.Neutral, Icon = Sprites.Icons.Search };
        Children =
        [
            new Row { Align = Align.Left, Spacing = 8, Children = [playerCountryImage, playerCountryName] }
                .FromTop(4, 2, 164, 28),
            TopFilterSelector = new ClanTopFilterSelectorController(context.Configuration.Countries)
                .FromTop(0, 36, ColumnWidth, 77),
            banner,
            countryTopContainer.FromTop(0, 121, ColumnWidth, 134),
            searchButton.FromTop(0, 262, ColumnWidth, 34),
        ];
        // Needs TopFilterSelector, which is assigned among the children above. It also gives the
        // place dropdown its first options.
        Show(TopTargetType.Clans, TopType.Local);
    }

    public ClanTopFilterSelectorController TopFilterSelector { get; }

    public void Show(TopTargetType target, TopType topType)
    {
        var isClanTop = target == TopTargetType.Clans;
        var playerCountry = context.State.Game.Country;
        // The clan's country goes before the player's own, which serves only without a clan or if
        // the clan has no country.
        var clanCountry = context.State.Clan?.Country ?? playerCountry;
        playerCountryImage.Country = clanCountry;
        playerCountryName.Text = context.Configuration.Countries.NameOf(clanCountry);
        // The name of the local option must match what the list requests: the clan's country for
        // clans, the player's for players. This comes before ShowCountries, which reads the
        // selected type back from the filter.
        TopFilterSelector.ResetTopType(topType, isClanTop ? clanCountry : playerCountry, offersRecommendations: isClanTop);
        searchButton.Active = isClanTop;
        // With the search button shown, the banner ends at 123 + 129 = 252, above the button at
        // 262. Without it, the banner reaches down to 294 of the column's 296.
        banner.FromTop(1.5f, 123, ColumnWidth - 3, isClanTop ? 129 : 171);
        ShowCountries();
    }

    public void UpdateCountriesTop(IReadOnlyList<CountryTopEntry> entries)
    {
        hasCountryTop = entries.Count > 0;
        // The clan list raises its event for cached replies too, so this runs repeatedly and must
        // clear the old rows first.
        countryTopContainer.DestroyChildren();
        countryTopContainer.Add(new Caption(Texts.ClansTopBestCountries) { Height = 17 });
        // Five rows fill the space: 17 for the caption, 5 × 21 for the rows and 5 × 2 for the gaps
        // make 132 of 134. Places are counted from 1 in the order received.
        foreach (var (index, entry) in entries.Take(CountrySlots).Index())
            countryTopContainer.Add(CountryTopView(index + 1, entry.name));
        ShowCountries();
    }

    private void ShowCountries()
    {
        // The countries belong to the world ranking, so they need both data and that type. The
        // banner takes the opposite state, so the two never overlap.
        countryTopContainer.Active = hasCountryTop && TopFilterSelector.TopType == TopType.World;
        banner.Active = !countryTopContainer.Active;
    }

    private Pill CountryTopView(int place, string country) => new(Color.Hex(0xEBD3A0), radius: 6)
    {
        Height = 21, Align = Align.Left, Spacing = 6, Padding = new Insets(4, 0, 4, 0),
        Children =
        [
            new Label($"{place}")
            {
                Style = Theme.Name with { Size = 11, Color = Theme.FaintInk }, Width = 16, Align = Align.Center,
            },
            new FlagView(context.Configuration.Countries, 19) { Country = country },
            new Label(context.Configuration.Countries.NameOf(country)) { Style = Theme.Name with { Size = 11 }, MaxLines = 1 },
        ],
    };
}

/// <summary>The column beside a ranking, for layouts with little space. Rolled up, it shows the country and filters.</summary>
public sealed class ClanTopRollable : RollableItem
{
    private const float ButtonRoom = 18;

    private readonly ClanTopHeaderController header;

    public ClanTopRollable(ClanTopHeaderController header) : base(header, unrolledHeight: 121)
    {
        this.header = header;
        // Changes the header passed in, whose height grows from 296 to 314.
        header.Height += ButtonRoom;
    }

    public void Show(TopTargetType target, TopType topType)
    {
        header.Show(target, topType);
        // Also unrolls the column, undoing the roll-up from OnSearchingStarted.
        SetRollup(false);
    }

    public void OnSearchingStarted() => SetRollup(true);
}
