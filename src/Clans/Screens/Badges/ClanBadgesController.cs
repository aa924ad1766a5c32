namespace Tarrowind.Clans.Screens.Badges;

/// <summary>The tab of a clan's page with the badges that the clan has, and those that it can still get.</summary>
public sealed class ClanBadgesController : ScrollView
{
    private readonly Page page;

    public ClanBadgesController(ClansContext context, ClanBadgesStorage storage)
    {
        Content = page = new Page(context, storage);
        Add(new ScrollRail());
    }

    public void SetData(Clan clan)
    {
        page.Clan = clan;
        page.UpdateBadges();
    }

    /// <summary>For the player's own clan, returns the module's badges: those in the given record may be out of date.</summary>
    internal static IReadOnlyList<ClanBadge> BadgesOf(Clan clan, IBadgesStorage<ClanBadge> storage, IState state) =>
        state.IsUserClan(clan) ? storage.BadgeList : clan.Badges;

    private sealed class Page(ClansContext context, ClanBadgesStorage storage)
        : TwoListsPageController<ClanBadge, ClanBadgeController>(storage, () => new(context, storage), columns: 2, cellWidth: 186)
    {
        public Clan Clan { get; set; } = new();

        private IState State { get; } = context.State;

        protected override IReadOnlyList<ClanBadge> BadgeList => BadgesOf(Clan, Storage, State);

        protected override bool CheckCanSpawnBadge(BadgeSpawnType list, BadgeType type) =>
            list == BadgeSpawnType.AlreadyHaveRoot || type == BadgeType.ByAchieve;
    }
}

public sealed class ClanBadgeController(ClansContext context, ClanBadgesStorage storage)
    : DescribedBadgeController<ClanBadge>(context, storage);
