using Tarrowind.Clans.Chat.World;
using Tarrowind.Clans.Screens.Badges;
using Tarrowind.Clans.Screens.ClanForm;
using Tarrowind.Clans.Screens.ClanPage;
using Tarrowind.Clans.Screens.Events;
using Tarrowind.Clans.Screens.Invites;
using Tarrowind.Clans.Screens.Profile;
using Tarrowind.Clans.Screens.Sharing;
using Tarrowind.Clans.Screens.Tops;

namespace Tarrowind.Clans.Screens.Window;

/// <summary>The tabs of a clan's page.</summary>
public enum InfoType
{
    Info = 0,
    Users = 1,
    Requests = 2,
    Upgrades = 3,
    Badges = 4,
}

/// <summary>Which clans or players a ranking covers.</summary>
public enum TopType
{
    Local = 0,
    World = 1,
    Recommendations = 2,
}

/// <summary>Creates and opens the clans' pages. Nothing else creates them.</summary>
public sealed class ClanOpeners(ClansContext context)
{
    /// <summary>Supports only some kinds of pages, and ignores the others.</summary>
    public void ShowFragment(ClanFragmentKind kind)
    {
        Action? show = kind switch
        {
            ClanFragmentKind.PlayerEdit => ShowPlayerEdit,
            ClanFragmentKind.ClanTop => () => ShowClanTop(TopType.Local),
            ClanFragmentKind.Invites => ShowInvites,
            ClanFragmentKind.GlobalChatIntroduce => ShowGlobalChatIntroduce,
            ClanFragmentKind.Games => ShowGames,
            ClanFragmentKind.PlayerBadges => ShowPlayerBadges,
            _ => null,
        };
        show?.Invoke();
    }

    public void ShowCurrentUserClanUpgrades()
    {
        if (context.State.Clan is { } clan)
            ShowClanInfo(clan, context.State.ClanModules.IsPerksModuleActive ? InfoType.Upgrades : InfoType.Info);
    }

    /// <summary>Without a country, opens the world ranking instead of the local one, which would be empty.</summary>
    public void ShowClanTop(TopType topType)
    {
        var country = context.State.Clan?.Country ?? context.State.Game.Country;
        var hasCountry = !string.IsNullOrEmpty(country) && country != context.Configuration.Countries.DefaultCountry;
        Show(new ClanTopFragment(context, topType == TopType.Local && !hasCountry ? TopType.World : topType));
    }

    public void ShowClanInfo(Clan clan, InfoType tabType = InfoType.Info) => Show(new ClanInfoFragment(context, clan, tabType));

    /// <summary>Opens the form that edits the player's clan or, if they have none, creates one.</summary>
    public void ShowClanEdit(Block? onCreateOrUpdate = null, Block? onClanDelete = null) =>
        Show(new ClanEditFragment(context, onCreateOrUpdate, onClanDelete));

    public void ShowClanJoinRequests() => Show(new ClanJoinRequestsFragment(context));

    public void ShowSupport() => Show(new SupportFragment(context));

    public void ShowGames() => Show(new Landing.GamesFragment(context));

    /// <summary>Opens a profile, without the clan if the player has left it: messages and battles outlast memberships.</summary>
    public void ShowPlayerInfo(string playerId, ClanUser? user = null, Clan? clan = null)
    {
        var isMember = clan?.GetUserClanRole(playerId).IsClanMember() == true;
        Show(new ProfileFragment(context, playerId, user, isMember ? clan : null));
    }

    public void ShowPlayerEdit() => Show(new ProfileEditFragment(context));

    public void ShowPlayerBadges()
    {
        if (context.State.PlayerBadgesStorage is { } badges)
            Show(new PlayerBadgesFragment(context, badges));
    }

    public void ShowInvites()
    {
        if (context.Core.Services.Referrals() is { } referrals)
            Show(new InvitesFragment(context, referrals));
    }

    public void ShowResourceRequests()
    {
        if (context.State.Warehouse is { } warehouse)
            Show(new ResourceRequestFragment(context, warehouse));
    }

    public void ShowResourceTake()
    {
        if (context.State.Warehouse is { } warehouse)
            Show(new ResourceTakeFragment(context, warehouse));
    }

    public void ShowBattleEvent()
    {
        if (context.State.EventsCore is { } events && events.IsEventSupported(Clans.Events.EventType.Battle))
            Show(new BattleEventFragment(context, events.BattleEvent));
    }

    public void ShowGlobalChatIntroduce() => Show(new GlobalChatIntroduceFragment(context));

    private void Show(ClanFragment page) => context.ShowPage(page);
}
