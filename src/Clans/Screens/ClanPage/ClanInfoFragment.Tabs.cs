/*
 * Builds the tab row and its pages once, when the clan's page is constructed, and records each tab
 * by its InfoType so that other code can select or hide it. Users and Requests are added in every
 * case; the others depend on active modules or on storage being present. Perks and badges
 * subscribe to OnClanReload here and so receive the clan after each full reload.
 */
using Tarrowind.Clans.Screens.Badges;
using Tarrowind.Clans.Screens.Perks;

namespace Tarrowind.Clans.Screens.ClanPage;

// The tabs. Modules that are switched off have none.
public sealed partial class ClanInfoFragment
{
    private readonly ToggleGroup switchController = new();
    private readonly Dictionary<InfoType, Tab> tabs = [];
    private readonly Row tabsRow = new() { Align = Align.Left, Spacing = 4 };
    private readonly UsersListController usersController;
    private readonly JoinRequestsList requestsList;
    private readonly Badge requestsCount = TabBadge();

    /// <summary>Raised with the updated clan after <see cref="Reload"/>, but not after <see cref="Recount"/>.</summary>
    private event Block<Clan>? OnClanReload;

    private static Badge TabBadge() => new()
    {
        Floating = true, Anchor = Anchor.TopRight.Astride, Position = new Vector2(-6, -1),
    };

    private static Widget InWell(Widget content) => new()
    {
        Children = [new Well().FromTop(0, 0, 391, 272), content.FromTop(0, 0, 391, 272)],
    };

    /// <summary>
    /// Needs usersController and requestsList to exist already, and must run before UpdateViews,
    /// which looks up the Requests tab. A start tab that is missing or inactive falls back to
    /// Users, such as Upgrades on another clan's page.
    /// </summary>
    private void AddTabs(InfoType startTab)
    {
        Body.Add(tabsRow.FromTop(247.5f, 50, 381, 28));
        var info = new Column { Align = Align.Top, Spacing = 2, Padding = new Insets(6, 7, 6, 6) };
        var hasInfo = State.ClanModules.IsClanBadgesModuleActive || State.ClanModules.IsPerksModuleActive;
        if (hasInfo)
            AddTab(InfoType.Info, Texts.ClansClanTabInfo, InWell(info));
        AddTab(InfoType.Users, Texts.ClansClanTabUsers, usersController);
        AddTab(InfoType.Requests, Texts.ClansClanTabRequests, requestsList).Add(requestsCount);

        var perks = State.PerksStorage is { } storage ? new PerksController(Context, storage) : null;
        if (perks != null)
        {
            var tab = AddTab(InfoType.Upgrades, Texts.ClansClanTabUpgrades, InWell(perks));
            tab.Active = State.IsUserClan(opened) && State.Role.IsClanMember();
            var mark = tab.Add(TabBadge());
            perks.Changed += () => mark.Text = perks.CanUpgrade ? "!" : "";
        }

        if (State.ClanBadgesStorage is { } clanBadges)
        {
            // Without perks the badges have the tab to themselves.
            var strip = info.Add(new ClanInfoBadgesController(
                Context, clanBadges, shelfCount: perks == null ? 2 : 1, () => tabs[InfoType.Badges].IsOn = true));
            // The well is 272 high and the column's padding takes 7 + 6, leaving 259. With perks
            // that is split into 112 for the badges, 2 for spacing and 145 for the current perks.
            strip.Size = new Vector2(379, perks == null ? 259 : 112);
            var badges = new ClanBadgesController(Context, clanBadges);
            // The strip's callback above looks this tab up only when it runs, so the tab can be
            // added after the strip.
            AddTab(InfoType.Badges, Texts.ClansClanTabBadges, InWell(badges));
            OnClanReload += strip.SetData;
            OnClanReload += badges.SetData;
        }

        if (perks != null)
        {
            info.Add(perks.CurrentPerks).Size = new Vector2(379, 145);
            Body.Add(perks.Sheet);
            OnClanReload += perks.SetData;
        }

        (tabs.GetValueOrDefault(startTab) is { Active: true } start ? start : tabs[InfoType.Users]).IsOn = true;
    }

    /// <summary>
    /// Tabs appear in the row in the order of these calls. Each type should be added once: a second
    /// call would replace the dictionary entry but leave the first tab in the row.
    /// </summary>
    private Tab AddTab(InfoType type, Phrase text, Widget page) => tabs[type] = tabsRow.Add(new Tab(text)
    {
        Group = switchController, Page = Body.Add(page.FromTop(242, 77, 391, 272)), Size = new Vector2(73, 28),
    });
}
