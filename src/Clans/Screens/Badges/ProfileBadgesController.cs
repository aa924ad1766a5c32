/*
 * Shows a heading with the number of badges and, below it, a strip filled by PlayerBadgeScroller.
 * SetData updates the scroller first, as the heading then reads its BadgeCount. UpdateBadges turns
 * the profile's unlocked badges into items, one for each level that gets a cell, and BindItem puts
 * an item into a cell of the list. BindItem also dims cells by the paginator's page, so each page
 * change has to refresh the list.
 */
namespace Tarrowind.Clans.Screens.Badges;

/// <summary>
/// The badges on a profile: their number and a strip of them. The player's own profile also has a button to the badges page.
/// </summary>
public sealed class ProfileBadgesController : Column
{
    private readonly Caption title = new(default, LetterCase.Upper);
    private readonly Button badgesFragmentButton;
    private readonly PlayerBadgeScroller scroller;

    public ProfileBadgesController(ClansContext context, PlayerBadgesStorage storage)
    {
        Spacing = 4;
        Children =
        [
            new Row
            {
                Height = 30, FlexibleWidth = 1, Spacing = 8,
                Children =
                [
                    title,
                    badgesFragmentButton = new Button(Texts.ClansBadgesTabMine, context.Open.ShowPlayerBadges)
                    {
                        Look = ButtonLook.Neutral, Icon = Sprites.Icons.Medallion, Height = 30,
                    },
                ],
            },
            new Well { MinHeight = 80, FlexibleWidth = 1, FlexibleHeight = 1, Children = [scroller = new(context, storage)] },
        ];
    }

    public void SetData(IPlayerProfile profile)
    {
        badgesFragmentButton.Active = profile.IsLocal;
        scroller.UpdateBadges(profile);
        title.Text = Texts.ClansProfileBadgesPlural(scroller.BadgeCount);
    }
}

/// <summary>A strip of a player's badges that scrolls one by one. Without badges, it shows empty slots.</summary>
public sealed class PlayerBadgeScroller : Widget
{
    private const int FocusedItemCount = 6;
    private const float CellWidth = 57, EmptyWidth = 60, CellGap = 3.5f, UnfocusedItemOpacity = 0.5f;

    private readonly PlayerBadgesStorage storage;
    private readonly LongList list;
    private readonly Pager paginator = new(CellWidth + CellGap);
    private List<PlayerBadgeItem> items = [];
    private ActiveBadge? worn;

    public PlayerBadgeScroller(ClansContext context, PlayerBadgesStorage storage)
    {
        this.storage = storage;
        Floating = true;
        Anchor = Anchor.Fill;
        Margins = new Insets(1, 1, 1, 1);
        ItemKind badge = new ItemKind<ProfileBadgeController>(() => new(context, storage) { Width = CellWidth }, BindItem);
        ItemKind placeholder = new ItemKind<EmptyBadgePlace>(static () => new(EmptyWidth), static (_, _) => { });
        list = Add(new LongList(_ => items.Count > 0 ? badge : placeholder, ListDirection.Right)
        {
            Anchor = Anchor.Fill, Spacing = CellGap, Padding = new Insets(4, 6, 4, 6), Components = [paginator],
        });
        paginator.Changed += _ => list.Refresh();
    }

    /// <summary>
    /// Counts cells, not badges: a MultiBadges badge with 3 levels reached adds 3. The empty slots
    /// aren't included, so this can be 0 while the list has entries.
    /// </summary>
    public int BadgeCount => items.Count;

    public void UpdateBadges(IPlayerProfile profile)
    {
        worn = profile.ActiveBadge;
        // Emptied before the items are replaced, so that the list holds no index into the old
        // ones. The worn badge is already set by then, as BindItem reads it.
        list.Count = 0;
        items =
        [
            .. from badge in profile.UnlockedBadges ?? []
               let gameBadge = storage.FindGameBadgeById(badge.Id)
               where gameBadge != null
               from level in BadgeLevels.Reached(gameBadge, badge)
               select new PlayerBadgeItem(badge, gameBadge, level),
        ];
        // Without items, the list gets 6 entries. The kind selector checks the same items.Count,
        // so these become placeholders and don't reach BindItem, which would index an empty list.
        list.Count = items.Count > 0 ? items.Count : FocusedItemCount;
        paginator.GoTo(0, smoothly: false);
    }

    private void BindItem(ProfileBadgeController cell, int index)
    {
        cell.SetData(items[index].Badge, items[index].PlayerBadge, items[index].TargetLevel);
        cell.Selected = cell.StandsFor(worn);

        // The last page starts a little early, so the cell before it is still in view, and mustn't be dimmed.
        var first = Math.Min(paginator.Page, items.Count - FocusedItemCount - 1);
        // With 10 items on page 0, first is min(0, 3) = 0, so cells 0 to 6 are opaque and 7 to 9
        // dimmed. On page 4, first is min(4, 3) = 3, so cells 3 to 9 are opaque. With 6 items or
        // fewer, first is negative and the lower bound dims nothing.
        cell.Alpha = index >= first && index <= paginator.Page + FocusedItemCount ? 1 : UnfocusedItemOpacity;
    }

    private sealed record PlayerBadgeItem(PlayerBadge PlayerBadge, IGameBadge Badge, int TargetLevel);
}

public sealed class ProfileBadgeController(ClansContext context, PlayerBadgesStorage storage)
    : WearableBadgeController(context, storage, iconSize: 48);
