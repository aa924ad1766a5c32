/*
 * Links clicks to installations by network address. `FollowLink` stores the visitor's address with
 * the click, `CreditInviter` later looks up the newcomer's address among the clicks and records an
 * installation for the inviter, and `GetRewards` and `TakeReward` let the inviter see and claim
 * it. All state is in the tables `invitations`, `invitation_clicks` and `installations`. Only
 * `AddInstallation` opens a transaction; `CreditInviter` and the handlers must be called inside
 * one.
 */
namespace Tarrowind.LocalServer.Services;

/// <summary>
/// Gives each player a link for inviting friends, and a reward for each resulting installation. Games don't report which link
/// they came from, so a new player counts as invited if a link was opened from their network address in the last 24 hours.
/// </summary>
public sealed class ReferralsService : IService
{
    private const int ListLength = 100;
    /// <summary>
    /// Serves both as the lifetime of a click's address and as the window in which an inviter's
    /// installations are counted against the daily maximum.
    /// </summary>
    private const long SecondsToInstall = 24 * 60 * 60;

    /// <summary>Limits cheating: nobody has more friends who start to play within a day.</summary>
    private const int MaxInstallationsPerDay = 10;

    private readonly Deployment keys;
    private readonly Players players;
    private readonly Pages pages;
    private readonly Database database;
    private readonly TimeProvider time;

    internal ReferralsService(Deployment keys, Players players, Pages pages, Database database, TimeProvider time)
    {
        this.keys = keys;
        this.players = players;
        this.pages = pages;
        this.database = database;
        this.time = time;
    }

    string IService.Prefix => "/referrals";

    IEnumerable<Route> IService.Routes =>
    [
        Route.Get("player/get-link", GetLink),
        Route.Post("player/get-reward-list", GetRewards),
        Route.Post("player/take-reward-for-list", TakeReward),
        Route.Download("invite", FollowLink),
    ];

    /// <summary>Records an installation without a visit to the link, for tests.</summary>
    /// <returns>The installation's id.</returns>
    public string AddInstallation(string playerId, string installerId) => database.Transact(() => Record(playerId, installerId));

    /// <summary>Credits the player whose link was opened last from the newcomer's address. Each visit counts only once.</summary>
    internal void CreditInviter(Player newcomer, Request request)
    {
        // Must come first: the query below has no time limit of its own, and relies on addresses
        // older than 86,400 seconds being cleared.
        ForgetOldAddresses();
        // The row id decides between clicks with the same time, so that the later one wins.
        var inviter = database.First<string>(
            "SELECT player_id FROM invitation_clicks WHERE address = @Sender ORDER BY time DESC, rowid DESC LIMIT 1",
            new { request.Sender });
        if (inviter == null)
            return;

        // Removes all of this inviter's clicks from the address, but leaves those of others. After
        // clicks for A, B and B, the first newcomer credits B and the next one A. The clicks are
        // used up even if the limit below denies the credit, and they disappear from the inviter's
        // `clicked_list`.
        database.Execute(
            "DELETE FROM invitation_clicks WHERE address = @Sender AND player_id = @inviter", new { request.Sender, inviter });
        // A sliding window rather than a calendar day. With 9 installations in it, the newcomer
        // becomes the tenth; with 10, nothing is recorded. Rows from `AddInstallation` count too,
        // though that method doesn't check the limit.
        var recent = database.Number("SELECT count(*) FROM installations WHERE player_id = @inviter AND time > @since",
            new { inviter, since = time.Now - SecondsToInstall });
        if (recent < MaxInstallationsPerDay)
            Record(inviter, newcomer.Id);
    }

    /// <summary>
    /// Returns the id as text, the form in which `TakeReward` receives it from the game.
    /// </summary>
    private string Record(string playerId, string installerId) => database.First<string>(
        """
        INSERT INTO installations (player_id, installer_id, time) VALUES (@playerId, @installerId, @now)
        RETURNING CAST(id AS TEXT)
        """,
        new { playerId, installerId, now = time.Now })!;

    /// <summary>
    /// Clears the address but keeps the row, because `GetRewards` still lists the click. A click
    /// exactly 86,400 seconds old keeps its address.
    /// </summary>
    private void ForgetOldAddresses() => database.Execute(
        "UPDATE invitation_clicks SET address = NULL WHERE address IS NOT NULL AND time < @since",
        new { since = time.Now - SecondsToInstall });

    private JsonObject GetLink(Request request)
    {
        var player = players.Get(request.Text("player_id"));
        // Has no effect if it conflicts with a stored invitation, so the query below returns the
        // token that is really in use, and older links stay valid.
        database.Execute(
            "INSERT OR IGNORE INTO invitations VALUES (@Id, @token)", new { player.Id, token = Digests.RandomKey(10) });
        var token = database.First<string>("SELECT token FROM invitations WHERE player_id = @Id", new { player.Id });
        return new() { ["link"] = $"{request.Origin}/referrals/invite?from={token}" };
    }

    private Response FollowLink(Request request)
    {
        // Done on visits too, so that old addresses are cleared even while no new players arrive.
        ForgetOldAddresses();
        // The values are matched to columns by position, so their order must follow the table's.
        // An unknown token adds no row.
        database.Execute(
            "INSERT INTO invitation_clicks SELECT player_id, @now, @Sender FROM invitations WHERE token = @token",
            new { token = request.OptionalText("from"), now = time.Now, request.Sender });
        return pages.Show("invite");
    }

    private JsonObject GetRewards(Request request)
    {
        var player = players.Get(request.Text("player_id"));
        request.CheckSignature(request.RandKey + player.Id + keys.ReferralsSecret);

        // Unrewarded installations come first, so the limit drops them last.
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
        // Repeated requests get the same response: the first may have been lost, and the game pays out only once.
        var taken = database.All<Installation>(
            "UPDATE installations SET is_rewarded = 1 WHERE id = @id AND player_id = @playerId RETURNING *", own);
        // The update also matches rows that are already rewarded, so an empty result means that
        // the id is unknown or belongs to another player, not that the reward was taken.
        if (taken.Count == 0)
            throw new RequestException(ErrorCodes.UnknownInstallation, "Unknown installation");

        return new()
        {
            ["reward_count"] = taken.Count,
            ["rewards"] = taken.ToJson(installation => installation.ToJson()),
            ["out_key"] = request.CheckValue(
                request.RandKey + keys.ReferralsCheckWord + player.Id + taken.Count + keys.ReferralsSecret),
        };
    }

    /// <summary>
    /// Dapper fills this from the columns, matching `installer_id` to `InstallerId` because
    /// `Database` turns on matching with underscores.
    /// </summary>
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
