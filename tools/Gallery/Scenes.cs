/*
 * Holds the ordered table from a scene's name to the function that makes it. Program finds a scene
 * by its name for a headless run, or turns the name into a position for GalleryFrame. PictureWalk
 * plays the one scene named by the switches, or goes through all names in turn. As the entries are
 * functions, a scene is constructed only when its function is called, which PictureWalk does after
 * it has made a host, and each call gives a new scene.
 */
using Tarrowind.Gallery.Basics;
using Tarrowind.Gallery.Battle;
using Tarrowind.Gallery.City;
using Tarrowind.Gallery.Clans;
using Tarrowind.Gallery.Framework;

namespace Tarrowind.Gallery;

/// <summary>All that the gallery shows, in the order of its menu.</summary>
public static class Scenes
{
    /// <summary>
    /// A name is used in three ways: it is looked up from the Scene switch, it gives the position
    /// in the list, and it becomes a file name when all scenes are played, so "rows" is saved as
    /// rows.png. Renaming an entry therefore changes all of these, and a name must be valid in a
    /// file name. One class may stand under several names with other arguments: "clan-badges" and
    /// "clan-badges-only-earned" both make a BadgesScene and differ only in sellsSubscription.
    /// </summary>
    public static readonly SceneList<GalleryScene> All = new()
    {
        { "pointers", () => new PointersScene() },
        { "system", () => new SystemScene() },
        { "text", () => new TextScene() },
        { "figures", () => new FiguresScene() },
        { "effects", () => new EffectsScene() },
        { "battlefield", () => new BattlefieldScene() },
        { "city", () => new CityScene() },
        { "gold-mine", () => new GoldMineScene() },
        { "fortune", () => new FortuneScene() },
        { "map", () => new MapScene() },
        { "artifacts", () => new ArtifactsScene() },
        { "announcements", () => new AnnouncementsScene() },
        { "upgrades", () => new UpgradesScene() },
        { "store", () => new StoreScene() },
        { "offers", () => new OffersScene() },
        { "departure", () => new DepartureScene() },
        { "crowded-battle", () => new CrowdedBattleScene() },
        { "lessons", () => new LessonsScene() },
        { "battle-screens", () => new BattleScreensScene() },
        { "buttons", () => new ButtonsScene() },
        { "screens", () => new ScreensScene() },
        { "frames", () => new FramesScene() },
        { "ribbons", () => new RibbonsScene() },
        { "bars", () => new BarsScene() },
        { "forms", () => new FormsScene() },
        { "pages", () => new PagesScene() },
        { "alerts", () => new AlertsScene() },
        { "ads", () => new AdsScene() },
        { "drops", () => new DropsScene() },
        { "bundles", () => new BundlesScene() },
        { "news", () => new NewsScene() },
        { "rows", () => new RowsScene() },
        { "lists", () => new ListsScene() },
        { "clan", () => new ClanScene() },
        { "clan-registration", () => new RegistrationScene() },
        { "clan-landing", () => new LandingScene() },
        { "clan-chat", () => new ClanChatScene() },
        { "world-chat", () => new WorldChatScene() },
        { "chat-names", () => new HostileNamesScene() },
        { "chat-parts", () => new ChatPartsScene() },
        { "clan-widgets", () => new WindowWidgetsScene() },
        { "clan-tops", () => new ClanTopsScene() },
        { "clan-page", () => new ClanPageScene() },
        { "clan-form", () => new ClanFormScene() },
        { "clan-rollables", () => new ClanRollablesScene() },
        { "clan-alerts", () => new ClanAlertsScene() },
        { "clan-profile", () => new ProfileScene() },
        { "clan-badges", () => new BadgesScene(sellsSubscription: true) },
        { "clan-badges-only-earned", () => new BadgesScene(sellsSubscription: false) },
        { "clan-perks", () => new PerksScene() },
        { "clan-battle", () => new ClanBattleScene(asShipped: false) },
        { "clan-battle-shipped", () => new ClanBattleScene(asShipped: true) },
        { "clan-gifts", () => new GiftsScene() },
        { "clan-invites", () => new InvitesScene(hasFriends: true) },
        { "clan-invites-none", () => new InvitesScene(hasFriends: false) },
        { "clan-hostile-texts", () => new HostileTextsScene() },
        { "sounds", () => new SoundsScene() },
    };
}
