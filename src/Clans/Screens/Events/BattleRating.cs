using Tarrowind.Clans.Events.ClanBattle;

namespace Tarrowind.Clans.Screens.Events;

/// <summary>Loads the clans in a battle, as its standings lack their names and emblems.</summary>
internal static class BattleRating
{
    /// <summary>Loads each clan separately. Ignores an answer if the owner is gone or there are newer standings.</summary>
    public static void LoadClans(
        Behaviour owner, ClansContext context, BattleEvent battleEvent, Action<int, Clan, BattleClanData> loaded)
    {
        var standings = battleEvent.Battle?.ClansData ?? [];
        var state = context.State;
        for (var i = 0; i < standings.Count; i++)
            LoadClan(i + 1, standings[i]).Forget();

        async Task LoadClan(int position, BattleClanData data)
        {
            Reply<Clan> reply = state.IsUserClan(data.id) ? state.Clan! : await state.ClanCache.LoadClanAsync(data.id);
            if (!context.Failed(nameof(LoadClan), reply) && !owner.IsGone && battleEvent.Battle?.ClansData == standings)
                loaded(position, reply.Value!, data);
        }
    }
}
