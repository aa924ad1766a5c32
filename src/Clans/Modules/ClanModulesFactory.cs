/*
 * Fills core.State.ClanModules with the modules whose flags in the configuration are on, and gives
 * them an announcer through which they can show messages and badges. Switches come from
 * core.Configuration, while most modules' tuning values come from sections of core.Params. Other
 * code then finds a module by its type, so one that is switched off is simply absent from the
 * list.
 */
using Tarrowind.Bundler;
using Tarrowind.Clans.Events;
using Tarrowind.Clans.GlobalChat;
using Tarrowind.Clans.ResourceShare;

namespace Tarrowind.Clans.Model.Modules;

/// <summary>Shows the modules' messages to the player, as modules know no widgets.</summary>
public interface IClanAnnouncer
{
    void Confirm(Phrase message);

    void Warn(Phrase message);

    void ShowPlayerBadge(string badgeId, int level);

    void ShowClanBadge(string badgeId, int level);

    void ShowSticker(string stickerId, Phrase description);
}

/// <summary>Creates the modules of the clans.</summary>
public static class ClanModulesFactory
{
    /// <summary>Adds the enabled modules, in the order in which they are saved and notified.</summary>
    public static void AddModules(ClanCore core, IClanAnnouncer announcer, BundlerManager bundler)
    {
        var on = core.Configuration.ModulesConfig;
        var parameters = core.Params;
        Add(on.ClanBadgesModuleEnable, () => new ClanBadgesStorage(core, announcer));
        Add(on.UserBadgesModuleEnable, () => new PlayerBadgesStorage(core, parameters.playerBadgeParams, announcer));
        Add(on.StickersModuleEnable, () =>
        {
            // The bundler and the storage share this configuration, so the patch must be applied
            // before the storage is built from it. With stickers off, the bundler's configuration
            // stays as it was.
            var packs = bundler.Configuration = new BundleConfiguration(core.Configuration.Section("sticker_packs"));
            packs.ApplyPatch(parameters.Section("sticker_pack_bundles_info"));
            return new StickersStorage(core, packs, bundler, announcer);
        });
        Add(on.WarehouseModuleEnable, () => new Warehouse(core, new WarehouseConfig(parameters.Section("warehouse"))));
        Add(on.GlobalChatModuleEnable,
            () => new GlobalChat.GlobalChat(core, new GlobalChatConfig(parameters.Section("global_chat"))));
        Add(on.PerksModuleEnable, () => new PerksStorage(core, new PerksStorageConfig(parameters.Section("perks")), announcer));
        Add(on.EventsModuleEnable, () => new EventsCore(core));

        // Takes a delegate so that a disabled module is never constructed: with events off, for
        // example, no BattleEvent is created or subscribed to.
        void Add(bool isEnabled, Func<ClanModule> create)
        {
            if (isEnabled)
                core.State.ClanModules.Add(create());
        }
    }
}
