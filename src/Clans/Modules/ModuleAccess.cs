/*
 * Gives typed shortcuts to the modules that ClanModulesFactory adds, and to the badge parameters.
 * Nothing is cached here: each read searches the module list again by type.
 */
using Tarrowind.Clans.Events;
using Tarrowind.Clans.ResourceShare;

namespace Tarrowind.Clans;

/// <summary>The modules by name. Disabled ones are null.</summary>
public static class ModuleAccess
{
    /// <summary>
    /// Callers must allow for null. BattleEvent, for example, reads PlayerBadgesStorage with ?., so
    /// a battle reward is still given with player badges off, and only the badge progress is
    /// skipped.
    /// </summary>
    extension(IState state)
    {
        public ClanBadgesStorage? ClanBadgesStorage => state.ClanModules.Get<ClanBadgesStorage>();

        public PlayerBadgesStorage? PlayerBadgesStorage => state.ClanModules.Get<PlayerBadgesStorage>();

        public StickersStorage? StickersStorage => state.ClanModules.Get<StickersStorage>();

        public Warehouse? Warehouse => state.ClanModules.Get<Warehouse>();

        // The type needs its qualifier, as the bare name means the namespace here.
        public GlobalChat.GlobalChat? GlobalChat => state.ClanModules.Get<GlobalChat.GlobalChat>();

        public PerksStorage? PerksStorage => state.ClanModules.Get<PerksStorage>();

        public EventsCore? EventsCore => state.ClanModules.Get<EventsCore>();
    }

    extension(ClanModules modules)
    {
        public bool IsClanBadgesModuleActive => modules.IsModuleActive<ClanBadgesStorage>();

        public bool IsUserBadgesModuleActive => modules.IsModuleActive<PlayerBadgesStorage>();

        public bool IsStickersModuleActive => modules.IsModuleActive<StickersStorage>();

        public bool IsWarehouseModuleActive => modules.IsModuleActive<Warehouse>();

        public bool IsGlobalChatModuleActive => modules.IsModuleActive<GlobalChat.GlobalChat>();

        public bool IsPerksModuleActive => modules.IsModuleActive<PerksStorage>();

        public bool IsEventsModuleActive => modules.IsModuleActive<EventsCore>();
    }

    extension(ClanParams parameters)
    {
        // Builds a new object on each read, so keep the result if you need it repeatedly.
        public BadgeParams playerBadgeParams => new(parameters.Section("player_badges"));
    }
}
