namespace Tarrowind.Clans.Screens.Tops;

/// <summary>Lists the ranking of clans, the recommended clans or the results of a search.</summary>
public sealed class ClanTopListController(ClansContext context, ClanTopFragment fragment)
    : TopListController<Clan>(context, fragment, context.Core.ClanIcons)
{
    private Task<Reply<TopResponse>>? recommendations;

    /// <summary>Passes on the best countries, which arrive with the recommended clans.</summary>
    public event Action<IReadOnlyList<CountryTopEntry>>? CountriesCome;

    public void InvalidateCache() => recommendations = null;

    /// <summary>If the search fails, the list stays as it is. The player can retry with the search button.</summary>
    public void Search(ClanSearch search, Action failed) => LoadFirstPage(page => Find(search, page), failed);

    protected override async Task<Reply<TopPage<Clan>>> LoadTop(TopType type, DateType period, int page)
    {
        if (type == TopType.Recommendations)
            return await Recommended(Texts.ClansTopRecommendedT);

        // The best countries are shown beside the world ranking, but arrive only with the recommendations.
        if (type == TopType.World && page == 1)
            LoadRecommendations().Forget();

        var country = type == TopType.World ? null : Context.State.Clan?.Country ?? Context.State.Game.Country;
        return (await Context.Core.GetTimeTop(page, period.GetTimeKey(), country)).Select(top =>
        {
            return new TopPage<Clan>([.. top.Clans.Select(RowOf)], top.UserClan == null ? null : RowOf(top.UserClan));

            TopRow<Clan> RowOf(Clan clan) => new(clan, clan.TimeTopPlace, clan.TimeTopScore, clan.Id == top.UserClan?.Id);
        });
    }

    protected override TopCell<Clan> MakeCell() => new ClanCellController(Context);

    protected override (Icon Icon, Phrase Name) Describe(Clan entry) => (entry.Icon, entry.Title);

    private async Task<Reply<TopPage<Clan>>> Find(ClanSearch search, int page)
    {
        var reply = await Context.Core.SearchClan(search, page);
        if (page == 1 && reply.Value is [])
            return await Recommended(Texts.ClansTopNotFound);

        return reply.Select(static clans =>
            new TopPage<Clan>([.. clans.Select(static clan => new TopRow<Clan>(clan, clan.WorldPlace, clan.Score, IsOwn: false))])
            {
                Title = Texts.ClansTopFoundT,
            });
    }

    private async Task<Reply<TopPage<Clan>>> Recommended(Phrase title) => (await LoadRecommendations()).Select(top =>
        new TopPage<Clan>([.. top.Clans.Select((it, i) =>
            new TopRow<Clan>(it, i + 1, it.Score, it.Id == top.UserClan?.Id) { IsRanked = false })])
        {
            IsLast = true, Title = title,
        });

    /// <summary>Caches the reply, unless it is a failure.</summary>
    private async Task<Reply<TopResponse>> LoadRecommendations()
    {
        var request = recommendations ??= Context.Core.GetRecommendedClans();
        var reply = await request;
        if (!reply.Succeeded && recommendations == request)
            InvalidateCache();
        if (reply.Value is WorldTopResponse world && !IsGone)
            CountriesCome?.Invoke(world.countries);
        return reply;
    }
}
