namespace Tarrowind.Clans.Screens.Badges;

/// <summary>The strip of the badges that a clan has, with its heading. It is inactive in a game without clan badges.</summary>
public sealed class ClanInfoBadgesController : Column
{
    private readonly ClansContext context;
    private readonly Strip? strip;
    private readonly Button badgesFragmentButton;
    private readonly Label none = new(Texts.ClansProfileBadgeNone)
    {
        Style = Theme.Name with { Color = Theme.FaintInk }, Floating = true,
    };

    public ClanInfoBadgesController(ClansContext context, Action openBadgesTab)
    {
        (this.context, Spacing) = (context, 3);
        strip = context.State.ClanBadgesStorage is { } storage ? new Strip(context, storage) : null;
        Active = strip != null;
        Children =
        [
            new Row
            {
                Height = 22, FlexibleWidth = 1, Spacing = Theme.Gap,
                Children =
                [
                    new Caption(Texts.ClansClanTabBadges),
                    badgesFragmentButton = new Button(Texts.ClansBadgesCanGet, openBadgesTab)
                    {
                        Look = ButtonLook.Neutral, Height = 26, Active = false,
                    },
                ],
            },
            new ScrollView
            {
                Horizontal = true, Vertical = false, FlexibleWidth = 1, FlexibleHeight = 1,
                Content = strip ?? new Widget(), Children = [none],
            },
        ];
    }

    public void SetData(Clan clan)
    {
        if (strip == null)
            return;

        badgesFragmentButton.Active = context.State.IsUserClan(clan);
        strip.Badges = ClanBadgesController.BadgesOf(clan, context.State.ClanBadgesStorage!, context.State);
        strip.UpdateBadges();
        none.Active = !strip.Active;
    }

    private sealed class Strip : BasePageController<ClanBadge, ClanInfoBadgeController>
    {
        private readonly Row badgesRoot = new() { Spacing = 4.5f, FlexibleHeight = 1, Padding = new Borders(0, 0, 0, 2) };

        public Strip(ClansContext context, ClanBadgesStorage storage)
            : base(storage, () => new(context, storage) { Width = 90, FlexibleHeight = 1 }) => Add(badgesRoot);

        public IReadOnlyList<ClanBadge> Badges { get; set; } = [];

        protected override void SpawnBadges()
        {
            foreach (var badge in Badges)
            {
                if (Storage.FindGameBadgeById(badge.Id) is not { } gameBadge)
                    continue;

                foreach (var level in BadgeLevels.Reached(gameBadge, badge))
                    SpawnBadge(badgesRoot).SetData(gameBadge, badge, level);
            }
        }

        protected override void UpdateView() => Active = badgesRoot.Children.Any(static cell => cell.Active);
    }
}

public sealed class ClanInfoBadgeController(ClansContext context, ClanBadgesStorage storage)
    : BaseBadgeController<ClanBadge>(context, storage, iconSize: 68);
