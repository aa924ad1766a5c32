/*
 * Joins the filter column, the search form and two lists, of which the selected tab shows one. A
 * filter choice goes to both lists, and UpdateViews then brings header, title and layout in line
 * with the list in front. Opening the search puts recommended clans in the clan list and remembers
 * the previous ranking, which comes back when the search closes. The lists report the start, end
 * and failure of a load through the internal methods, which run the loader and the error block. A
 * change of clan drops the cached recommendations and ends a search.
 */
namespace Tarrowind.Clans.Screens.Tops;

/// <summary>The rankings of clans and players, and the search for a clan.</summary>
public sealed class ClanTopFragment : ClanFragment
{
    private const float LingerSeconds = 0.25f;

    private readonly ClanTopHeaderController header;
    private readonly SearchingController searching;
    private readonly ToggleGroup targets = new();
    private readonly Widget navigation = new() { Anchor = Anchor.Fill }, lists = new();
    private readonly Caption searchTitle = new(default);
    private readonly Button createClanButton;
    /// <summary>
    /// Id of the clan last seen, or null without one. OnClanChanged compares against it to tell a
    /// real change from a repeat.
    /// </summary>
    private string? clanId;
    /// <summary>
    /// Set by OpenSearch and read only while a search is being closed.
    /// </summary>
    private TopType topBeforeSearch;

    /// <summary>The player has chosen a ranking, which is then shown even if it is empty.</summary>
    private bool hasChosen;
    private Tween? hidingLoader;

    public ClanTopFragment(ClansContext context, TopType startTopType) : base(context, Texts.ClansTopTitle)
    {
        clanId = State.Clan?.Id;
        header = navigation.Add(new ClanTopHeaderController(context, OpenSearch).FromTop(34, 52, 168, 296));
        navigation.Add(new Tab(Texts.ClansTopTabClans) { Group = targets, IsOn = true }.FromTop(219.5f, 50, 106, 28));
        navigation.Add(new Tab(Texts.ClansTopTabPlayers) { Group = targets }.FromTop(329.5f, 50, 106, 28));
        createClanButton = navigation.Add(new Button(Texts.ClansNoclanCreate, OnCreateClanRequest) { Icon = Sprites.Icons.Plus });
        createClanButton.FromTop(490, 45, 130, 29);
        Body.Add(navigation);
        searching = Body.Add(new SearchingController(context).FromTop(34, 52, 192, 296));
        Body.Add(searchTitle.FromTop(238, 54, 395, 16));
        Body.Add(lists);
        ClanTopList = lists.Add(new ClanTopListController(context, this));
        PlayerTopList = lists.Add(new PlayerTopListController(context, this));

        // Called directly, not through the filter's handler, so hasChosen stays false and
        // LeaveEmptyCountry may still replace the starting ranking. Both lists must exist by now.
        OnTopChanged(startTopType);
        header.TopFilterSelector.TopTypeChanged += top =>
        {
            hasChosen = true;
            OnTopChanged(top);
        };
        header.TopFilterSelector.DateTypeChanged += period =>
        {
            hasChosen = true;
            OnDateChanged(period);
        };
        ClanTopList.CountriesCome += header.UpdateCountriesTop;
        searching.OnSearchParamsChanged += search => ClanTopList.Search(search, OnSearchFailed);
        targets.Changed += _ => OnTabChanged();
    }

    public override ClanFragmentKind Kind => ClanFragmentKind.ClanTop;

    public ClanTopListController ClanTopList { get; }
    public PlayerTopListController PlayerTopList { get; }

    private TopTargetType Target => (TopTargetType)targets.Index;

    internal void OnListUpdateStarted()
    {
        // A load that starts within 0.25 seconds of the last one's end would otherwise lose its
        // loader to the pending hide.
        hidingLoader?.Kill();
        HideError();
        ShowLoader(default);
    }

    internal void OnListUpdateFinished(Phrase title)
    {
        searchTitle.Text = title;
        // The delay keeps the loader on between loads that follow closely. A failure hides it at
        // once instead.
        hidingLoader = Body.Later(LingerSeconds, HideLoader).InRealTime();
    }

    internal void OnListUpdateFailed(Block repeatBlock)
    {
        ShowError(repeatBlock);
        HideLoader();
    }

    /// <summary>
    /// If the page opens with a country that has no clans, switches to the world ranking or, for players without a clan, to the
    /// recommended clans.
    /// </summary>
    /// <returns>False if the empty ranking should be shown.</returns>
    internal bool LeaveEmptyCountry()
    {
        // An explicit choice of place or period is respected even if nothing is in it, and the
        // players' ranking is never replaced.
        if (hasChosen || Target != TopTargetType.Clans)
            return false;

        OnTopChanged(State.IsUserInClan ? TopType.World : TopType.Recommendations);
        return true;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        State.OnClanChanged += OnClanChanged;
        // Shows the list of the selected tab and hides the other. The constructor only sets their
        // types.
        OnTabChanged();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        State.OnClanChanged -= OnClanChanged;
    }

    protected override bool BackRequest()
    {
        // While searching, the back request is used up by closing the search. Otherwise false
        // leaves it to the caller.
        if (!searching.IsSearchEnabled)
            return false;

        CloseSearchAndReload();
        return true;
    }

    private void OnTopChanged(TopType top)
    {
        // Both lists follow the filter, so it holds when the tab changes. The player list turns
        // Recommendations into World.
        ClanTopList.SwitchToType(top);
        PlayerTopList.SwitchToType(top);
        UpdateViews();
    }

    private void OnDateChanged(DateType type)
    {
        ClanTopList.SwitchToDateType(type);
        PlayerTopList.SwitchToDateType(type);
    }

    private void OnTabChanged()
    {
        if (Target == TopTargetType.Clans)
        {
            PlayerTopList.HideRoot();
            ClanTopList.ShowRoot();
        }
        else
        {
            ClanTopList.HideRoot();
            PlayerTopList.ShowRoot();
        }

        UpdateViews();
    }

    /// <summary>Opens the search, and lists the recommended clans until the player starts it.</summary>
    private void OpenSearch()
    {
        // Must precede UpdateViews, which reads IsSearchEnabled to choose the layout.
        searching.EnableSearch();
        // Read before the switch below, which overwrites the list's type with Recommendations.
        topBeforeSearch = ClanTopList.TopType;
        ClanTopList.SwitchToType(TopType.Recommendations);
        UpdateViews();
    }

    private void OnSearchFailed()
    {
        HideLoader();
        Context.Warn(Texts.ClansNotifErrorNetworkConnection);
    }

    private void CloseSearchAndReload()
    {
        if (searching.IsSearchEnabled)
        {
            searching.CloseSearch();
            // Hides the list first, so that it loads only once.
            ClanTopList.HideRoot();
            ClanTopList.SwitchToType(topBeforeSearch);
        }

        OnTabChanged();
    }

    /// <summary>Ignores the same clan: every validation sets it again, which mustn't end a search.</summary>
    private void OnClanChanged(Clan? clan)
    {
        // Two nulls also count as equal, so a player who stays without a clan triggers nothing.
        if (IsGone || clan?.Id == clanId)
            return;

        clanId = clan?.Id;
        // The cached reply marks the player's own clan, which has just changed. It is dropped
        // before the reload so that the old one isn't shown again.
        ClanTopList.InvalidateCache();
        CloseSearchAndReload();
    }

    private void OnCreateClanRequest()
    {
        // Membership is checked at the click too, not only when UpdateViews last set the button's
        // visibility.
        if (!State.IsUserInClan)
            Context.Open.ShowClanEdit(onCreateOrUpdate: CloseRequest);
    }

    private void UpdateViews()
    {
        var isSearching = searching.IsSearchEnabled;
        // The lists can differ: with Recommendations chosen for clans, the player list is on
        // World, and the header must show the type of the list in front.
        var topType = Target == TopTargetType.Clans ? ClanTopList.TopType : PlayerTopList.TopType;
        navigation.Active = !isSearching;
        searchTitle.Active = isSearching;
        createClanButton.Active = !State.IsUserInClan;
        header.Show(Target, topType);
        Title = isSearching ? Texts.ClansNoclanFind
            : Target == TopTargetType.Players ? Texts.ClansTopPlayersTitle
            : topType == TopType.Recommendations ? Texts.ClansTopRecommendedT
            : Texts.ClansTopTitle;
        // The search form is wider than the header, so the list starts further right: 34 + 192 +
        // 10 = 236 against 34 + 168 + 10 = 212. Both layouts end at the same right edge, 633, and
        // the same bottom, 349.
        if (isSearching)
            lists.FromTop(236, 74, 397, 275);
        else
            lists.FromTop(212, 77, 421, 272);
    }
}
