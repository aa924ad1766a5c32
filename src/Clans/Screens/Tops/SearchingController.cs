/*
 * Collects a clan name, a country and two switches into a ClanSearch and hands it to listeners
 * when the search button is used. Each change of input rechecks whether the button may be pressed.
 * The owner opens the form with EnableSearch, which resets the input, and hides it with
 * CloseSearch. The form itself loads nothing.
 */
namespace Tarrowind.Clans.Screens.Tops;

/// <summary>The column with the search form for clans. Active while the search is open.</summary>
public sealed class SearchingController : Widget
{
    private const float ColumnWidth = 192;

    private readonly CountriesContainer countries;
    private readonly Field clanNameInputField = new(Texts.ClansTopSearchHint)
    {
        Icon = Sprites.Icons.Search, Limit = ValidateHelper.ClanNameMaxLength,
    };

    /// <summary>The first adds private clans to the search. The second adds clans that require a higher score.</summary>
    private readonly Switch publicClanToggle = new(), canJoinToggle = new();

    private readonly SearchCountrySelector countrySelector;
    private readonly Button startSearchButton;

    public SearchingController(ClansContext context)
    {
        countries = context.Configuration.Countries;
        // Starts closed. Visibility is also the state behind IsSearchEnabled, so changing Active
        // elsewhere would open or end the search for the page.
        Active = false;
        countrySelector = new SearchCountrySelector(context);
        startSearchButton = new Button(Texts.ClansNoclanFind, SearchNotify) { Icon = Sprites.Icons.Search };
        Children =
        [
            clanNameInputField.FromTop(3, 4, ColumnWidth - 6, 32),
            Filter(Texts.ClansTopSearchShowPrivate, publicClanToggle).FromTop(0, 48, ColumnWidth, 36),
            Filter(Texts.ClansTopSearchShowLocked, canJoinToggle).FromTop(0, 88, ColumnWidth, 36),
            new Caption(Texts.ClansUiCountry).FromTop(0, 136, ColumnWidth, 16),
            countrySelector.FromTop(0, 158, ColumnWidth, 55),
            startSearchButton.FromTop(0, 250, ColumnWidth, 46),
        ];

        clanNameInputField.Changed += _ => CheckSearchButtonActivity();
        publicClanToggle.Changed += _ => CheckSearchButtonActivity();
        canJoinToggle.Changed += _ => CheckSearchButtonActivity();
        countrySelector.OnCountryChange += _ => CheckSearchButtonActivity();
        // Submitting the text clicks the button, so both ways of starting a search share one path.
        // Ending the edit for another reason starts nothing.
        clanNameInputField.Ended += reason =>
        {
            if (reason == EndOfEdit.Submitted)
                startSearchButton.Click();
        };
    }

    public event Action<ClanSearch>? OnSearchParamsChanged;

    public bool IsSearchEnabled => Active;

    /// <summary>
    /// The switches widen the search, so they are inverted here: a switch that is off sets its
    /// restriction. For example, " Wolf " with any country and both switches on gives the name
    /// "Wolf", a null country, and false for publicOnly and canJoin.
    /// </summary>
    private ClanSearch Search => new(
        clanNameInputField.Text.Trim(), countries.IsAnyCountryFlag(countrySelector.Selected) ? null : countrySelector.Selected,
        publicOnly: !publicClanToggle.IsOn, canJoin: !canJoinToggle.IsOn);

    /// <summary>Opens the search without a name or filters.</summary>
    public void EnableSearch()
    {
        clanNameInputField.Text = "";
        // On means unrestricted for both switches, so the form opens with no filter in force.
        publicClanToggle.IsOn = true;
        canJoinToggle.IsOn = true;
        countrySelector.Select(countries.AnyCountry);
        // Checked explicitly, so the button is right even if the assignments above raise no change
        // event.
        CheckSearchButtonActivity();
        Active = true;
        // Comes after Active is set, so that the field is already shown when editing begins.
        clanNameInputField.Edit();
    }

    /// <summary>
    /// Leaves the input as it is, since EnableSearch clears it at the next opening.
    /// </summary>
    public void CloseSearch() => Active = false;

    private static Row Filter(Phrase text, Switch toggle) => new()
    {
        Background = Sprites.Kit.Card, Padding = new Insets(10, 0, 5, 2), Spacing = 4,
        Children = [new Label(text) { Style = new TextStyle(10.5f) { Color = Theme.Ink }, FlexibleWidth = 1 }, toggle],
    };

    /// <summary>
    /// Builds the search from the form at the moment of the click, so no copy of the input has to
    /// be kept up to date.
    /// </summary>
    private void SearchNotify() => OnSearchParamsChanged?.Invoke(Search);

    /// <summary>A search needs a name or a filter.</summary>
    private void CheckSearchButtonActivity() =>
        startSearchButton.Interactable = Search is not { country: null, publicOnly: false, canJoin: false, CanSearch: false };
}
