/*
 * Sorts the storage's game badges into two tiled lists that share one pool of cells. A badge can
 * be in both at once: locked in the first, for its next level, and in the second with what was
 * reached. Subclasses choose by badge type through CheckCanSpawnBadge, and can override BadgeList
 * to show another owner's badges. DescribedBadgeController then draws each cell according to its
 * Locked flag.
 */
namespace Tarrowind.Clans.Screens.Badges;

public enum BadgeSpawnType
{
    CanGetRoot = 0,
    AlreadyHaveRoot = 1,
}

/// <summary>Two lists: first the badge levels that the owner can get next, then those that they have.</summary>
public abstract class TwoListsPageController<TBadge, TObjectBadge> : BasePageController<TBadge, TObjectBadge>
    where TBadge : class, IBadge
    where TObjectBadge : DescribedBadgeController<TBadge>
{
    private const float CellHeight = 54, CellGap = 4;

    private readonly Tiling badgesRoot, alreadyHaveListRoot;
    private readonly Caption canGetTitle = new(Texts.ClansBadgesCanGet), alreadyHaveTitle = new(Texts.ClansBadgesHave);

    protected TwoListsPageController(IBadgesStorage<TBadge> storage, Func<TObjectBadge> makeCell, int columns, float cellWidth)
        : base(storage, makeCell)
    {
        Spacing = 5;
        Padding = new Insets(6, 6, 8, 8);
        Align = Align.TopLeft;
        Children =
        [
            canGetTitle, badgesRoot = new Tiling(columns, new Vector2(cellWidth, CellHeight), CellGap),
            alreadyHaveTitle, alreadyHaveListRoot = new Tiling(columns, new Vector2(cellWidth, CellHeight), CellGap),
        ];
    }

    /// <summary>The owner's badges, with the levels reached.</summary>
    protected virtual IReadOnlyList<TBadge> BadgeList => Storage.BadgeList;

    /// <summary>Whether badges of this type go in this list.</summary>
    protected abstract bool CheckCanSpawnBadge(BadgeSpawnType list, BadgeType type);

    protected sealed override void SpawnBadges()
    {
        foreach (var gameBadge in Storage.GameBadges)
        {
            var badge = BadgeList.FirstOrDefault(held => held.Id == gameBadge.Id);
            // A badge not held counts as level 0, and one at MaxLevel has no next level, so it is
            // left out here. Example: an achieved MultiBadges badge at level 2 of 3, accepted by
            // both lists, gets one locked cell, where NoTarget makes CurrentLevel 2, and below it
            // cells for levels 1 and 2.
            if ((badge?.Level ?? 0) < gameBadge.MaxLevel && CheckCanSpawnBadge(BadgeSpawnType.CanGetRoot, gameBadge.BadgeType))
                SpawnBadge(badgesRoot).SetData(BadgeSpawnType.CanGetRoot, gameBadge, badge, BadgeLevels.NoTarget);
            if (!CheckCanSpawnBadge(BadgeSpawnType.AlreadyHaveRoot, gameBadge.BadgeType))
                continue;

            foreach (var level in BadgeLevels.Reached(gameBadge, badge))
                SpawnBadge(alreadyHaveListRoot).SetData(BadgeSpawnType.AlreadyHaveRoot, gameBadge, badge, level);
        }
    }

    protected sealed override void UpdateView()
    {
        // A heading is shown only together with a list that isn't empty. Both are set on each
        // update, since reaching the top level of the last open badge empties the first list.
        canGetTitle.Active = badgesRoot.Active = badgesRoot.Count > 0;
        alreadyHaveTitle.Active = alreadyHaveListRoot.Active = alreadyHaveListRoot.Count > 0;
    }
}

/// <summary>A badge with its description: the level reached or, locked and greyed out, the next one.</summary>
public abstract class DescribedBadgeController<TBadge> : BaseBadgeController<TBadge> where TBadge : class, IBadge
{
    private static readonly Color faded = Color.Hex(0x6B6158);

    private readonly Label descriptionText = new()
    {
        Style = new TextStyle(10.5f), Align = Align.Left, MaxLines = 3, Shrinks = true, FlexibleWidth = 1, MinWidth = 0,
    };

    protected DescribedBadgeController(ClansContext context, IBadgesStorage<TBadge> storage)
        : base(context, storage, iconSize: 43)
    {
        Card.Padding = new Insets(7, 0, 8, 2);
        Card.Spacing = 7;
        Card.Add(descriptionText);
    }

    public bool Locked { get; private set; }

    public void SetData(BadgeSpawnType spawnType, IGameBadge gameBadge, IBadge? badge, int targetLevel)
    {
        // Must be set before the other SetData is called, as that one runs UpdateView, which reads
        // Locked.
        Locked = spawnType == BadgeSpawnType.CanGetRoot;
        SetData(gameBadge, badge, targetLevel);
    }

    /// <summary>
    /// Doesn't call the base version, which would ask for the current icon even in a locked cell.
    /// Each property is set for both states, because a reused cell can be locked in one update and
    /// unlocked in the next.
    /// </summary>
    protected override void UpdateView()
    {
        var offset = Locked ? BadgeOffsetType.NextIcon : BadgeOffsetType.CurrentIcon;
        descriptionText.Text = Storage.GetLocalizedDescription(GameBadge.Id, offset, CurrentLevel);
        descriptionText.Color = Locked ? faded : Theme.Ink;
        IconImage.SetSprite(Storage.BadgeDataContainer.GetMediumIcon(GameBadge.Id, CurrentLevel, offset));
        IconImage.IsGrey = Locked;
        Card.Background = Locked ? Sprites.Kit.CardDisabled : Sprites.Kit.Card;
        IsHitTarget = !Locked;
    }

    protected override void OnButtonClicked()
    {
        if (!Locked)
            base.OnButtonClicked();
    }
}
