/*
 * Runs one long script against a single crowded server. What a command changes stays there for the
 * later ones, so the order of the rows matters. Measure turns commands into rows through its local
 * functions Send and Add, and Table plays such a row 200 times in sequence, keeping the times of
 * the last 100. The warm-up rounds change the server too. ClanOf gives a round its clan, and
 * RoundOf leads from the clan back to the ids that belong to the round. Crowd loads the same
 * server in parallel.
 */
using System.Diagnostics;
using Tarrowind.LocalServer.Tests;
using static Tarrowind.Bench.CrowdedServer;

namespace Tarrowind.Bench;

/// <summary>Times commands of the game server and the clans over HTTP, on a crowded server. Throws if one is refused.</summary>
internal static class ServerCommands
{
    /// <summary>
    /// Table plays twice as many rounds as Rounds says, from 0 to 199, so the rows reach clan 199 *
    /// 23 + 1 = 4578. The crowd opens 50 * 40 = 2000 clans.
    /// </summary>
    private const int Rounds = 100, Clients = 50, VisitsPerClient = 40;

    public static void Measure(Table table)
    {
        using var server = new CrowdedServer();
        var client = server.Client;

        Add("player/create", _ => client.Post("/game/player/create", PlainClient.Signed("game", "", [])));
        Add("player/update", clan => client.UpdatePlayer(Player(clan, 1), 250, new() { ["Player[data]"] = "{}" }));
        Add("player/getByIds, 20", clan =>
            client.Post("/game/player/getByIds", Ids("player_ids", seat => Player(clan, seat).Id)));
        Add("player/getBySoc, 20", _ =>
            client.Post("/game/player/getBySoc", new Form(Ids("soc_id", i => i)) { ["network"] = "fb" }));
        Add("player/get-league", clan => client.Post("/game/player/get-league", new Form { ["player_id"] = Player(clan, 0).Id }));
        Add("player/activate-leagues", clan => ActivateLeagues(client, Player(clan, 0)));
        foreach (var period in new[] { "all_time", "weekly", "daily" })
            Add($"players' top, {period}", clan => client.PlayersTop(Player(clan, 2), period, page: clan / 5 + 1));

        Send("clan-user/view");
        server.Now = server.Now.AddDays(1);
        // Timed by hand and only once, because just the first request after the clock has moved
        // meets the new day. Table would repeat it and drop the first half of the rounds.
        var watch = Stopwatch.StartNew();
        client.Clans(Player(1, 0), "clan-user/view").GetAwaiter().GetResult();
        table.Add("a new day, and battles drawn up", $"{watch.ElapsedMilliseconds} ms");

        Send("clan-user/main-info", _ => new() { ["with_top_reward"] = 1 }, seat: 1);
        Send("clan-user/accept-pushes", _ => new() { ["accept"] = 1 });
        Send("clan-user/update-score", _ => new() { ["score"] = 300, ["spheres_count"] = 120 });
        Send("clan-user/send-badge", _ => new() { ["badge_id"] = "player_life_time", ["level"] = 1 });
        Send("clan/view", clan => new() { ["id"] = clan });
        Send("clan/get-clans", clan => Ids("ids", i => clan + i));
        Send("clan/get-players-clans", clan => Ids("ids", i => Player(clan + i, 0).Id));
        foreach (var top in new[] { "clan/top", "clan/local-top", "clan/newbies-top", "top/get-top" })
            Send(top, clan =>
                new() { ["user_clan_id"] = clan, ["country"] = "de", ["type"] = "weekly", ["page"] = clan % 20 + 1 });
        Send("clan/search-recommend", _ => new() { ["country"] = "de", ["score"] = 10 });
        Send("clan/search", clan => new() { ["search"] = $"an {clan % 100}", ["public"] = 0, ["page"] = 1 });

        Send("clan/get-timeline", _ => new() { ["page"] = 1, ["filter[0][type]"] = 322, ["filter[0][state]"] = 0 });
        Send("clan-user/send-message", _ => new() { ["message"] = "Good morning, wall!" });
        Send("clan-user/send-sticker", _ => new() { ["sticker_id"] = "winner" });
        Send("clan/stick-timeline", clan => new() { ["timeline_id"] = clan });
        Send("clan/unstick-timeline");
        Send("chat/send", _ => new() { ["country"] = "de", ["message"] = "Hello" });
        Send("chat/send-clan", _ => new() { ["country"] = "de", ["message"] = "Join us" }, seat: 1);
        foreach (var chat in new[] { "chat/read-all", "chat/read-region" })
            Send(chat, clan => new() { ["country"] = "de", ["page"] = clan % 50 + 1 });

        Send("clan/get-perks");
        Send("clan/spend-perk", _ => new() { ["perk_id"] = 1 });
        Send("clan/reset-perks");

        // Each round adds one request and one gift, with ids from 1. In this clan, both ids are RoundOf(clan) + 1.
        Form resource = new() { ["resource_type"] = 1, ["resource_id"] = 1, ["value"] = 100 };
        // Starts a chain: seat 0 asks, seat 1 gives to that request, seat 0 collects the gift. The
        // ids fit only while rounds run in order and no earlier row makes a request. Round 2, for
        // example, is clan 47 with request 3.
        Send("clan-user/request-resource", _ => resource);
        Send("clan-user/give-resource", clan => new(resource) { ["request_id"] = RoundOf(clan) + 1 }, seat: 1);
        Send("clan-user/check-resource");
        Send("clan-user/grab-resources", clan => new() { ["donations[0]"] = RoundOf(clan) + 1 });

        server.Now = server.Now.AddDays(1);
        foreach (var command in new[] { "battle-info", "battle-top-users", "grab-battle-reward" })
            Send($"clan-user/{command}", clan => new() { ["battle_id"] = RoundOf(clan) + 1 });

        // Must come before the rows that kick players and delete clans, because the crowd visits
        // clans 1 to 2000, and some of those are deleted below.
        Crowd(table, client);

        Send("clan/incoming-players");
        // Promotes, demotes and kicks the same player, seat 1. That seat then sends
        // clan-user/join-clan, so the kick has to come before it.
        Send("clan-user/promote-user", clan => new() { ["player_id"] = Player(clan, 1).Id });
        Send("clan-user/demote-user", clan => new() { ["player_id"] = Player(clan, 1).Id });
        Send("clan-user/kick-user", clan => new() { ["player_id"] = Player(clan, 1).Id });
        Send("clan-user/leave-clan", seat: ApplicantSeat);
        Send("clan-user/join-clan", _ => new() { ["score"] = 10 }, seat: 1);
        Send("clan/update", clan => new(PlainClient.ClanForm()) { ["clan[id]"] = clan });
        Send("clan/delete");
        Send("clan/create", _ => PlainClient.ClanForm());

        // Puts clan_id into a new form, so that a form shared by several rounds, such as resource,
        // stays unchanged.
        void Send(string path, Func<int, Form>? members = null, int seat = 0) => Add(
            path, clan => client.Clans(Player(clan, seat), path, new(members?.Invoke(clan) ?? []) { ["clan_id"] = clan }));

        // Each round uses another clan: in the same one, rows would be cached, and the work might be done already.
        void Add(string what, Func<int, Task<Envelope>> send) =>
            table.Add(what, round => _ = send(ClanOf(round)).GetAwaiter().GetResult().Value, Rounds);
    }

    private static int ClanOf(int round) => round * 23 + 1;

    /// <summary>
    /// Undoes ClanOf, as the whole division drops the added 1: 47 / 23 = 2. It holds only for clans
    /// that ClanOf returns, and both must use the same factor.
    /// </summary>
    private static int RoundOf(int clan) => clan / 23;

    /// <summary>
    /// Builds members such as ids[0], ids[1] and so on, one for each seat. The callback may take
    /// the index as a seat or as an offset to a clan.
    /// </summary>
    private static Form Ids(string name, Func<int, object?> id) =>
        Enumerable.Range(0, Seats).ToDictionary(i => $"{name}[{i}]", id);

    /// <summary>
    /// The 5 between id and key is the score that the form sends, so both must change together.
    /// </summary>
    private static Task<Envelope> ActivateLeagues(PlainClient client, TestPlayer player) => client.Post(
        "/game/player/activate-leagues",
        PlainClient.Signed("game", $"{player.Id}5{player.Key}", new() { ["player_id"] = player.Id, ["score"] = 5 }));

    /// <summary>Lets many clients open the clans and write messages at the same time, without pauses.</summary>
    private static void Crowd(Table table, PlainClient client)
    {
        var watch = Stopwatch.StartNew();
        // Starts all visits before waiting for any, then merges their 50 * 40 * 6 = 12,000 times
        // in ascending order, as the two waits below are picked by position.
        var times = Task.WhenAll(Enumerable.Range(0, Clients).Select(Visit)).GetAwaiter().GetResult()
            .SelectMany(each => each).Order().ToList();
        table.Add($"{Clients} clients: commands a second", $"{times.Count / watch.Elapsed.TotalSeconds:N0}");
        table.Add("  usual wait", $"{times[times.Count / 2]:0.0} ms");
        // With 12,000 times this is index 11,880, which leaves 119 longer waits above it.
        table.Add("  wait of 99 in 100", $"{times[times.Count * 99 / 100]:0.0} ms");

        // Visits 40 clans of its own: visitor 0 takes 1 to 40, visitor 49 takes 1961 to 2000. Each
        // command waits for the answer to the one before, so at most 50 are under way at once.
        async Task<List<double>> Visit(int visitor)
        {
            string[] paths =
            [
                "clan-user/view", "clan/view", "clan-user/main-info", "clan-user/update-score",
                "clan/get-timeline", "clan-user/send-message",
            ];
            List<double> milliseconds = [];
            foreach (var clan in Enumerable.Range(visitor * VisitsPerClient + 1, VisitsPerClient))
            {
                // Holds the members for all six commands, so that one form serves the whole visit
                // to a clan.
                Form form = new() { ["id"] = clan, ["clan_id"] = clan, ["with_top_reward"] = 0, ["page"] = 1 };
                form["score"] = 210;
                form["spheres_count"] = 0;
                form["message"] = "Hello";
                foreach (var path in paths)
                {
                    var start = Stopwatch.GetTimestamp();
                    _ = (await client.Clans(Player(clan, 3), path, form)).Value;
                    milliseconds.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
                }
            }

            return milliseconds;
        }
    }
}
