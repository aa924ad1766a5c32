namespace Tarrowind.Clans.Screens.Tops;

/// <summary>An entry of a ranking, with its rank and score.</summary>
public sealed record TopRow<T>(T Entry, long Place, double Score, bool IsOwn)
{
    /// <summary>Whether <see cref="Place"/> is a real rank. Otherwise it only numbers the rows.</summary>
    public bool IsRanked { get; init; } = true;
}

/// <param name="Rows">Empty after the last page.</param>
/// <param name="Own">The entry of the player or their clan, even if it is on another page.</param>
public sealed record TopPage<T>(IReadOnlyList<TopRow<T>> Rows, TopRow<T>? Own = null)
{
    public bool IsLast { get; init; }

    /// <summary>Heading for rows that the filters don't describe, such as search results.</summary>
    public Phrase Title { get; init; }
}

/// <summary>A ranking that loads page after page as the player scrolls. Only the answer to its latest request counts.</summary>
public abstract class TopListController<T> : Widget
{
    private const float LoaderBaseHeight = 68, AnswerDelaySeconds = 0.25f;

    /// <summary>The next page is loaded when at most this fraction of the way is left to scroll.</summary>
    private const float EndPart = 0.01f;

    private readonly ClanTopFragment fragment;
    private readonly List<TopRow<T>> rows = [];
    private readonly CircleLoader loader = new() { Anchor = Anchor.Bottom, Position = new Vector2(0, 34) };
    private readonly Label emptyText = new()
    {
        Style = Theme.Heading with { Color = Theme.FaintInk }, Align = Align.Center, MaxWidth = 330, Active = false,
    };

    /// <summary>Loads the pages of the current ranking or search.</summary>
    private PageSource? source;

    private int currentPage, lastLoad;
    private bool onLoad, allLoaded = true, hasPageFailed;

    protected TopListController(ClansContext context, ClanTopFragment fragment, PredefinedIconsContainer icons)
    {
        Context = context;
        this.fragment = fragment;
        Active = false;
        Anchor = Anchor.Fill;
        var cells = new ItemKind<TopCell<T>>(MakeCell, (cell, index) => cell.SetData(rows[index], index));
        Ranking = Add(new RankingList(cells, ClanBlockViewController.RowHeight, icons) { Anchor = Anchor.Fill });
        Ranking.Ground.Add(loader);
        Ranking.Ground.Add(emptyText);
        Ranking.List.Changed += OnScroll;
        loader.OnShow += LoadNextPage;

        // The player may have reached the end while the loader was fading. After a failure, they have to scroll to try again.
        loader.OnHide += () =>
        {
            if (!hasPageFailed)
                OnScroll();
        };
    }

    /// <param name="page">From 1.</param>
    protected delegate Task<Reply<TopPage<T>>> PageSource(int page);

    public TopType TopType { get; private set; }
    public DateType DateType { get; private set; }
    public IReadOnlyList<TopRow<T>> Rows => rows;

    protected ClansContext Context { get; }
    protected RankingList Ranking { get; }

    public void ShowRoot()
    {
        Active = true;
        ReloadTop();
    }

    public void HideRoot()
    {
        lastLoad++;
        loader.Hide();
        Active = false;
    }

    public void SwitchToType(TopType type)
    {
        if (type == TopType)
            return;

        TopType = CurrentTypeCheck(type);
        ReloadTop();
    }

    public void SwitchToDateType(DateType type)
    {
        if (type == DateType)
            return;

        DateType = type;
        ReloadTop();
    }

    /// <summary>Does nothing while the list is hidden: it loads when it is shown.</summary>
    public void ReloadTop()
    {
        if (!Active)
            return;

        Clear();
        var type = TopType;
        var period = DateType;
        LoadFirstPage(page => LoadTop(type, period, page), () => fragment.OnListUpdateFailed(ReloadTop));
    }

    protected abstract Task<Reply<TopPage<T>>> LoadTop(TopType type, DateType period, int page);

    protected abstract TopCell<T> MakeCell();

    protected abstract (Icon Icon, Phrase Name) Describe(T entry);

    /// <summary>Returns the type to show instead, if this list doesn't have the given one.</summary>
    protected virtual TopType CurrentTypeCheck(TopType type) => type;

    /// <summary>Keeps the current rows until the new ones have been loaded.</summary>
    protected void LoadFirstPage(PageSource from, Action failed)
    {
        fragment.OnListUpdateStarted();
        Load(from, 1, failed).Forget();
    }

    private void OnScroll()
    {
        if (!onLoad && !allLoaded && !loader.IsWork && Ranking.List.Part.Y <= EndPart)
            loader.Show();
    }

    private void LoadNextPage()
    {
        if (onLoad || allLoaded || !Active)
            loader.Hide();
        else
            Load(source!, currentPage + 1, failed: null).Forget();
    }

    private async Task Load(PageSource from, int page, Action? failed)
    {
        var number = ++lastLoad;
        var stage = Stage;
        onLoad = true;
        var reply = await from(page);
        await stage.DelayReal(AnswerDelaySeconds);
        if (IsGone || number != lastLoad)
            return;

        onLoad = false;
        hasPageFailed = !reply.Succeeded;
        loader.Hide();
        if (reply.Value is not { } answer)
        {
            Logger.Warning(Name, $"Page load failed with code {reply.Code} - {reply.Message}");
            failed?.Invoke();
            return;
        }

        if (page == 1 && answer.Rows.Count == 0 && TopType == TopType.Local && fragment.LeaveEmptyCountry())
            return;

        if (page == 1)
        {
            Clear();
            fragment.OnListUpdateFinished(answer.Title);
        }

        source = from;
        currentPage = page;
        UpdateList(answer);
    }

    private void Clear()
    {
        Ranking.List.Count = 0;
        Ranking.List.Stop();
        rows.Clear();
        Ranking.List.Scrolled = 0;
        allLoaded = true;
        emptyText.Active = false;
        Ranking.SetOwnRow(-1);
    }

    private void UpdateList(TopPage<T> page)
    {
        rows.AddRange(page.Rows);
        allLoaded = page.IsLast || page.Rows.Count == 0;
        Ranking.List.Count = rows.Count;
        emptyText.Active = rows.Count == 0;
        emptyText.Text = TopType == TopType.Local ? Texts.ClansTopEmptyCountry : Texts.ClansTopEmpty;

        var ownIndex = rows.FindIndex(static row => row.IsOwn);
        if ((page.Own ?? rows.ElementAtOrDefault(ownIndex)) is { } own)
        {
            var (icon, name) = Describe(own.Entry);
            Ranking.NameOwnRow(icon, name, own.Place);
        }

        var isFurtherDown = ownIndex < 0 && page.Own is { Place: > 0 };
        Ranking.SetOwnRow(ownIndex, isFurtherDown);
        Ranking.FootRoom = !allLoaded ? LoaderBaseHeight : isFurtherDown ? TopMarkController.RowHeight : 0;
    }
}
