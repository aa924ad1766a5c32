/*
 * Fills the two lists with badges that aren't for sale: the first takes only ByAchieve, while the
 * second takes each type except ByBuy, so a held badge of another type still shows there.
 */
namespace Tarrowind.Clans.Screens.Badges;

/// <summary>The badges that the player earns by playing.</summary>
public sealed class BadgeInfoPageController(ClansContext context, PlayerBadgesStorage storage)
    : TwoListsPageController<PlayerBadge, InfoBadgeController>(storage, () => new(context, storage), columns: 3, cellWidth: 192)
{
    protected override bool CheckCanSpawnBadge(BadgeSpawnType list, BadgeType type) =>
        list == BadgeSpawnType.CanGetRoot ? type == BadgeType.ByAchieve : type != BadgeType.ByBuy;
}

public sealed class InfoBadgeController(ClansContext context, PlayerBadgesStorage storage)
    : DescribedBadgeController<PlayerBadge>(context, storage);
