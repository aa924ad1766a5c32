/*
 * Keeps referrals in three tables: `invitations` holds a player's token, `invitation_clicks` the
 * openings of a link, and `installations` what can be rewarded. `GetLink` hands out the token,
 * `FollowLink` turns it back into a player and stores a click, and `GetRewards` and `TakeReward`
 * list and claim installations. Clicks are only listed and don't lead to installations here; those
 * come from `AddInstallation`. That method opens its own transaction, while the handlers open none
 * and need one around them, as `Database` demands.
 */
namespace Tarrowind.LocalServer.Services;

/// <summary>Gives each player a link for inviting friends, and a reward for each installation that came of it.</summary>
public sealed class ReferralsPeer : IPeer
{
    private const int ListLength = 100;

    private readonly Deployment keys;
    private readonly Players players;
    private readonly Pages pages;
    private readonly Database database;
    private readonly TimeProvider time;

    internal ReferralsPeer(Deployment keys, Players players, Pages pages, Database database, TimeProvider time) =>
        (this.keys, this.players, this.pages, this.database, this.time) = (keys, players, pages, database, time);

    string IPeer.Prefix => "/referrals";

    IEnumerable<Route> IPeer.Routes =>
    [
        Route.Get("player/get-link", GetLink),
        Route.Post("player/get-reward-list", GetRewards),
        Route.Post("player/take-reward-for-list", TakeReward),
        Route.Download("invite", FollowLink),
    ];

    /// <summary>Records what a store would report: a friend has installed the game by the player's link.</summary>
    /// <returns>The installation's id.</returns>
    public string AddInstallation(string playerId, string installerId) => database.Transact(() => database.First<string>(
        """
        INSERT INTO installations (player_id, installer_id, time) VALUES (@playerId, @installerId, @now)
        RETURNING CAST(id AS TEXT)
        """,
        new { playerId, installerId, now = time.Now })!);

    private JsonObject GetLink(Request request)
    {
        var player = players.Get(request.Text("player_id"));
        // An insert that conflicts with a stored row is skipped, so the token is read back below
        // instead of using the new one. Links handed out earlier thus keep working.
        database.Execute(
            "INSERT OR IGNORE INTO invitations VALUES (@Id, @token)", new { player.Id, token = Digests.RandomKey(10) });
        var token = database.First<string>("SELECT token FROM invitations WHERE player_id = @Id", new { player.Id });
        return new() { ["link"] = $"{request.Origin}/referrals/invite?from={token}" };
    }

    private Answer FollowLink(Request request)
    {
        // An unknown or missing token selects no row, so nothing is stored, yet the visitor still
        // gets the page.
        database.Execute(
            "INSERT INTO invitation_clicks SELECT player_id, @now FROM invitations WHERE token = @token",
            new { token = request.OptionalText("from"), now = time.Now });
        return pages.Show("invite");
    }

    private JsonObject GetRewards(Request request)
    {
        var player = players.Get(request.Text("player_id"));
        request.CheckSignature(request.RandKey + player.Id + keys.ReferralsSecret);

        // Unrewarded rows sort first, so the limit cuts off rewarded ones before them: of 30
        // unrewarded and 90 rewarded, all 30 and the 70 rewarded with the highest ids are
        // returned.
        var installations = database.All<Installation>(
            $"SELECT * FROM installations WHERE player_id = @Id ORDER BY is_rewarded, id DESC LIMIT {ListLength}",
            new { player.Id });
        var clicks = database.All<long>(
            $"SELECT time FROM invitation_clicks WHERE player_id = @Id ORDER BY time DESC LIMIT {ListLength}", new { player.Id });
        return new()
        {
            ["rewarded_list"] = installations.ToJson(installation => installation.ToJson()),
            ["clicked_list"] = clicks.ToJson(click => new JsonObject { ["click_timestamp"] = click }),
        };
    }

    private JsonObject TakeReward(Request request)
    {
        var player = players.Get(request.Text("player_id"));
        var id = request.Text("ids[0]");
        request.CheckSignature(request.RandKey + id + player.Id + keys.ReferralsSecret);

        var own = new { id, playerId = player.Id };
        // Tells an installation that is unknown or another player's, which is refused, from one
        // already rewarded, which passes and yields a count of 0 below.
        if (database.Number("SELECT count(*) FROM installations WHERE id = @id AND player_id = @playerId", own) == 0)
            throw new Refusal(ErrorCodes.UnknownInstallation, "Unknown installation");

        // The condition on `is_rewarded` lets a claim count once: the first call returns the row,
        // a second one an empty list. Ownership was settled by the count above.
        var taken = database.All<Installation>(
            "UPDATE installations SET is_rewarded = 1 WHERE id = @id AND NOT is_rewarded RETURNING *", own);
        return new()
        {
            ["reward_count"] = taken.Count,
            ["rewards"] = taken.ToJson(installation => installation.ToJson()),
            ["out_key"] = request.CheckValue(
                request.RandKey + keys.ReferralsCheckWord + player.Id + taken.Count + keys.ReferralsSecret),
        };
    }

    private sealed class Installation
    {
        public long Id { get; init; }
        public string InstallerId { get; init; } = "";
        public long Time { get; init; }
        public bool IsRewarded { get; init; }

        public JsonObject ToJson() => new()
        {
            ["installer_id"] = InstallerId,
            ["install_timestamp"] = Time,
            ["installation_id"] = Id.AsText(),
            ["status"] = IsRewarded,
        };
    }
}
