/*
 * Shows the badges of the clan passed to SetData in rows that scroll sideways, with one cell for
 * each level that BadgeLevels.Reached yields. SetData picks the source of the badges, lets Shelves
 * rebuild its rows, then reads HasBadges to show either the scroll view or the empty text. Shelves
 * must therefore get its Badges before UpdateBadges runs, and HasBadges is up to date only after
 * it. The button to the badges tab appears only for the player's own clan.
 */
namespace Tarrowind.Clans.Screens.Badges;

/// <summary>
/// A clan's badges under a heading, on shelves that also show their empty slots. Without any badges, a text replaces the shelves.
/// </summary>
public sealed class ClanInfoBadgesController : Column
{
    private readonly IState state;
    private readonly ClanBadgesStorage storage;
    private readonly Shelves shelves;
    private readonly ScrollView scrollObject;
    private readonly Widget emptyCap = new()
    {
        FlexibleWidth = 1, FlexibleHeight = 1, Active = false,
        Children = [new EmptyCap(Sprites.Icons.Medallion, Texts.ClansClanBadgesNone)],
    };
    private readonly PredefinedIconView clanIconView;
    private readonly Button badgesFragmentButton;

    public ClanInfoBadgesController(ClansContext context, ClanBadgesStorage storage, int shelfCount, Action openBadgesTab)
    {
        state = context.State;
        this.storage = storage;
        Spacing = 3;
        Children =
        [
            new Row
            {
                Height = 22, FlexibleWidth = 1, Spacing = Theme.Gap,
                Children =
                [
                    clanIconView = new PredefinedIconView(context.Core.ClanIcons, 22),
                    new Caption(Texts.ClansClanTabBadges),
                    badgesFragmentButton = new Button(Texts.ClansBadgesCanGet, openBadgesTab)
                    {
                        Look = ButtonLook.Neutral, Height = 26, Active = false,
                    },
                ],
            },
            scrollObject = new ScrollView
            {
                Horizontal = true, Vertical = false, FlexibleWidth = 1, FlexibleHeight = 1, Active = false,
                Content = shelves = new Shelves(context, storage, shelfCount),
            },
            emptyCap,
        ];
    }

    public void SetData(Clan clan)
    {
        badgesFragmentButton.Active = state.IsUserClan(clan);
        clanIconView.Icon = clan.Icon;
        shelves.Badges = ClanBadgesController.BadgesOf(clan, storage, state);
        shelves.UpdateBadges();
        scrollObject.Active = shelves.HasBadges;
        emptyCap.Active = !shelves.HasBadges;
    }

    private sealed class Shelves : BasePageController<ClanBadge, ClanInfoBadgeController>
    {
        private const int PlacesInSight = 4;
        private const float PlaceWidth = 91, Gap = 4.5f;

        private readonly Row[] rows;

        public Shelves(ClansContext context, ClanBadgesStorage storage, int count)
            : base(storage, () => new(context, storage) { Width = PlaceWidth, FlexibleHeight = 1 })
        {
            Spacing = Gap;
            Align = Align.Left;
            Padding = new Insets(0, 0, 0, 2);
            rows = [.. Enumerable.Range(0, count).Select(_ => Add(new Row { Spacing = Gap, FlexibleHeight = 1 }))];
        }

        public IReadOnlyList<ClanBadge> Badges { get; set; } = [];

        public bool HasBadges { get; private set; }

        protected override void SpawnBadges()
        {
            // The base class reuses the badge cells, but empty slots are created anew, so the old
            // ones must go first or they would pile up with each update. ToList takes a snapshot,
            // so that destroying a slot can't disturb the enumeration.
            foreach (var place in All<EmptyBadgePlace>(inactiveToo: true).ToList())
                place.Destroy();

            var held = (
                from badge in Badges
                let gameBadge = Storage.FindGameBadgeById(badge.Id)
                where gameBadge != null
                from level in BadgeLevels.Reached(gameBadge, badge)
                select (gameBadge, badge, level)).ToList();
            // Counts cells, not records: a badge that isn't achieved, or whose id has no game
            // badge, yields no cell and so can't keep the shelves visible.
            HasBadges = held.Count > 0;
            // Slots per row: enough for all the cells, rounded up, but at least PlacesInSight.
            // With 2 rows, 5 cells give max(4, 3) = 4 slots, and 9 cells give max(4, 5) = 5. The
            // shelf count is the divisor, so it must be at least 1.
            var places = Math.Max(PlacesInSight, (held.Count + rows.Length - 1) / rows.Length);
            for (var i = 0; i < places * rows.Length; i++)
            {
                // Fills one row before the next. With 2 rows of 5 slots and 9 cells, indexes 0 to
                // 4 go to the first row, 5 to 8 to the second, and index 9 becomes an empty slot.
                if (i < held.Count)
                    SpawnBadge(rows[i / places]).SetData(held[i].gameBadge, held[i].badge, held[i].level);
                else
                    rows[i / places].Add(new EmptyBadgePlace(PlaceWidth) { FlexibleHeight = 1 });
            }
        }
    }
}

public sealed class ClanInfoBadgeController(ClansContext context, ClanBadgesStorage storage)
    : BaseBadgeController<ClanBadge>(context, storage, iconSize: 68);
