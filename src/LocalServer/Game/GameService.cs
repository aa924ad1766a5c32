/*
 * Routes lead to handlers that read the request, check its signature where one is needed, and
 * build the JSON answer. Create and Update do their writing inside answers.Once, after the
 * signature check. Create hands out the private key that Signer later expects in the signatures of
 * that player. Leagues are answered with fixed values, and nothing is stored for them.
 */
namespace Tarrowind.LocalServer.Game;

/// <summary>The game server: registers players, keeps their public records and ranks them.</summary>
/// <param name="registered">Called for each new player, within the transaction that creates them.</param>
internal sealed class GameService(
    string secret, Players players, PlayerTops tops, GivenAnswers answers, TimeProvider time,
    Action<Player, Request> registered) : IService
{
    /// <summary>
    /// At 4 KB of data each, this many players come to about 2 MB, half of what clients accept.
    /// </summary>
    private const int MaxIds = 500;
    private const int MaxSocialAccounts = 8;

    /// <summary>Clients reject responses of more than 4 MB, and one may contain <see cref="MaxIds"/> players.</summary>
    private const int MaxDataBytes = 4 * 1024;

    public string Prefix => "/game";

    public IEnumerable<Route> Routes =>
    [
        Route.Post("player/create", Create),
        Route.Post("player/update", Update),
        Route.Post("player/getByIds", GetByIds),
        Route.Post("player/getBySoc", GetBySocialIds),
        Route.Post("top/get-timed-top", GetTop),
        Route.Post("player/get-league", GetLeague),
        Route.Post("player/activate-leagues", ActivateLeagues),
    ];

    private JsonObject Create(Request request)
    {
        // A new player has no id or private key yet, so this signature covers only the request's
        // key and the secret.
        request.CheckSignature(request.RandKey + secret);
        return answers.Once(request, () =>
        {
            var player = players.Create(time.Now);
            registered(player, request);
            return new() { ["player_id"] = player.Id, ["privk"] = player.PrivateKey };
        });
    }

    private JsonObject Update(Request request)
    {
        // Read before the player is looked up, because the score is part of the signed text.
        var score = request.Amount("Player[score]");
        var player = Signer(request, "Player[player_id]", score);
        return answers.Once(request, () => Update(player, score, request));
    }

    private JsonObject Update(Player player, double score, Request request)
    {
        player.SetScore(score, time.Today);
        player.Nick = request.OptionalText("Player[nick]", 64) ?? player.Nick;
        player.Icon = request.OptionalText("Player[icon]", 256) ?? player.Icon;
        player.Country = request.OptionalText("Player[country]", 8)?.ToLowerInvariant() ?? player.Country;
        if (request.Has("Player[data]"))
        {
            var data = request.Json("Player[data]", MaxDataBytes);
            // With a score of 40, a weekly score of 55 becomes 40 and -3 becomes 0. Data without a
            // numeric weekly score resets it to 0, while a request without data leaves it alone.
            player.WeeklyScore = data["core_weekly_score"] is JsonValue value && value.TryGetValue(out double weekly)
                ? Math.Clamp(weekly, 0, score)
                : 0;
            // Other players see the score in this data, so it must be the clamped one.
            if (data.ContainsKey("core_weekly_score"))
                data["core_weekly_score"] = player.WeeklyScore;
            // Writing the JSON anew can lengthen it, since characters outside ASCII become
            // escapes: "é" grows from 2 bytes to 6. The size is therefore checked again, before
            // the player is saved.
            player.Data = data.ToJsonString();
            if (player.Data.Length > MaxDataBytes)
                throw RequestException.Malformed("Player[data]");
        }

        players.Save(player);
        // Networks and ids arrive as two lists and are paired by position; Zip drops the surplus
        // of the longer one.
        var networks = request.List("Player[soc]", MaxSocialAccounts, "[network]");
        players.SetSocialAccounts(player, networks.Zip(request.List("Player[soc]", MaxSocialAccounts, "[soc_id]")));
        return new() { ["score"] = score, ["recalc_id"] = request.OptionalText("recalc_id") ?? "" };
    }

    private JsonObject GetByIds(Request request) =>
        PlayerList(request.List("player_ids", MaxIds).Distinct().Select(players.Find).OfType<Player>());

    private JsonObject GetBySocialIds(Request request)
    {
        var network = request.Text("network");
        return PlayerList(request.List("soc_id", MaxIds).Distinct().SelectMany(id => players.FindBySocialId(network, id)));
    }

    private JsonObject GetTop(Request request)
    {
        var player = Signer(request, "player_id", score: null);
        // Lower case, to match how Update stores countries.
        var country = request.Has("country") ? request.Text("country", 8).ToLowerInvariant() : null;
        return tops.Read(player, request.Text("type"), country, request.Skipped(PlayerTops.PageSize));
    }

    // There are no leagues: everybody is alone in league 0, which is never recalculated.
    private JsonObject GetLeague(Request request)
    {
        var league = PlayerList(request.Has("player_id") ? [players.Get(request.Text("player_id"))] : []);
        league["league_num"] = 0;
        league["league_type"] = 0;
        league["flags_delta"] = new JsonArray();
        league["leagues_boundaries"] = new JsonArray();
        league["next_recalc_time"] = 0;
        return league;
    }

    private JsonObject ActivateLeagues(Request request)
    {
        // The score is read only because the client signs it; it isn't saved.
        Signer(request, "player_id", request.Amount("score"));
        return new() { ["success"] = true };
    }

    /// <summary>The player named in a field, after checking that they signed the request.</summary>
    private Player Signer(Request request, string member, double? score)
    {
        var player = players.Get(request.Text(member));
        // The text must equal what the client signed, digit for digit: 12.0 becomes "12", and the
        // invariant culture keeps the decimal point. A null score adds nothing to the signed text.
        var signedScore = score?.ToString("G15", CultureInfo.InvariantCulture);
        request.CheckSignature(request.RandKey + player.Id + signedScore + player.PrivateKey + secret);
        return player;
    }

    private static JsonObject PlayerList(IEnumerable<Player> list) =>
        new() { ["players"] = list.ToJson(player => player.ToJson()) };
}
