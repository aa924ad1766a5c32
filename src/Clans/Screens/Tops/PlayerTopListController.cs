/*
 * Supplies the shared list logic with player rankings: it loads a page for a country or the world,
 * turns its entries into rows and makes their cells. Rows take their profiles from the cache by
 * player id.
 */
using Tarrowind.GameServer;

namespace Tarrowind.Clans.Screens.Tops;

public sealed class PlayerTopListController(ClansContext context, ClanTopFragment fragment)
    : TopListController<IPlayerProfile>(context, fragment, context.Core.ProfileIcons)
{
    /// <summary>
    /// Players have no recommendations, so that type becomes World. The page can thus pass one type
    /// to both lists.
    /// </summary>
    protected override TopType CurrentTypeCheck(TopType type) => type == TopType.Recommendations ? TopType.World : type;

    protected override async Task<Reply<TopPage<IPlayerProfile>>> LoadTop(TopType type, DateType period, int page)
    {
        // The player's own country, even if the clan's differs. Null asks for the world.
        var country = type == TopType.Local ? Context.State.Game.Country : null;
        // The player's own row is passed separately, besides those on the page.
        return (await Context.Core.GetUsersTop(page, period.GetTimeKey(), country))
            .Select(top => new TopPage<IPlayerProfile>([.. top.PlayersList.Select(RowOf)], RowOf(top.LocalUserInfo)));
    }

    protected override TopCell<IPlayerProfile> MakeCell() =>
        new TopUserCellController(Context, player => Context.Open.ShowPlayerInfo(player.Id));

    protected override (Icon Icon, Phrase Name) Describe(IPlayerProfile entry) => (entry.Icon, PlayerName.Of(entry));

    private TopRow<IPlayerProfile> RowOf(UserTopResponse.UserTopInfo info)
    {
        var profile = Context.State.ProfileCache.GetCachedPlayer(info.PlayerId);
        return new TopRow<IPlayerProfile>(profile, info.Place, info.Score, profile.IsLocal);
    }
}
