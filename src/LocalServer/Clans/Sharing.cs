/*
 * A request is a row that Ask inserts, and each gift is a row in donations that TryGive adds while
 * it raises the request's collected total. Give checks a real player's gift before it calls
 * TryGive, whereas SamplePlayers calls TryGive directly. The player who asked sees the gifts
 * through Check and marks them as collected with Grab. Rows aren't deleted here: a request closes
 * by being filled or by its expiry time, and its gifts can be collected even after that.
 */
namespace Tarrowind.LocalServer.Clans;

/// <summary>
/// Requests for resources within a clan, and gifts, which are kept here until the player who asked collects them.
/// </summary>
internal sealed class Sharing(ClanRules rules, Roster roster, Timeline timeline, Database database, TimeProvider time)
{
    private const int MaxGiftsPerGrab = 90;
    /// <summary>
    /// Far below the limit of a long, so the casts that add a value to a member's totals can't
    /// overflow.
    /// </summary>
    private const double MaxValue = 1e12;

    /// <summary>Requests a resource. This closes the player's last request, on which the client may have given up.</summary>
    public JsonObject Ask(Player player, Request request)
    {
        var member = roster.Require(player.Id, Role.Member);
        var type = request.Integer("resource_type", 0, int.MaxValue);
        var resource = request.Integer("resource_id", long.MinValue);
        var value = Value(request);
        var account = roster.AccountOf(player.Id);
        var now = time.Now;
        // Tested before anything is written, so a refused request leaves the player's last one
        // open.
        if (ClanRules.IsRunning(rules.RequestInterval, account.NextRequest, now))
            throw new RequestException(ClanErrors.TooSoon, "Too soon after the last request");

        account.NextRequest = ClanRules.EndOf(rules.RequestInterval, now);
        roster.Save(account);
        member.Requested += (long)value;
        roster.Save(member);

        // Must come before the insert: it ends each unexpired request of the player, and would end
        // the new one too.
        CloseRequestsOf(member);
        var id = database.Number(
            """
            INSERT INTO requests (clan_id, player_id, resource_type, resource_id, value, created, expires)
            VALUES (@ClanId, @PlayerId, @type, @resource, @value, @now, @now + @RequestLifetime) RETURNING id
            """,
            new { member.ClanId, member.PlayerId, type, resource, value, now, rules.RequestLifetime });
        timeline.Add(member, ItemType.ResourceRequest, new()
        {
            ["request_id"] = id.AsText(),
            ["resource_type"] = type,
            ["resource_id"] = resource,
            ["value"] = value,
        });
        return new() { ["requested"] = true };
    }

    public JsonObject Give(Player player, Request request)
    {
        var donor = roster.Require(player.Id, Role.Member);
        var plea = database.First<ResourceRequest>(
            "SELECT * FROM requests WHERE id = @id", new { id = request.Text("request_id") });
        if (plea == null || plea.ClanId != donor.ClanId || plea.IsFilled)
            throw new RequestException(ClanErrors.NoSuchRequest, "No such open request");
        if (plea.PlayerId == player.Id)
            throw new RequestException(ClanErrors.NoRight, "Nobody gives to their own request");
        // Expiry is checked here and not in TryGive, because sample players also give to requests
        // that ran out while the game was closed.
        if (time.Now >= plea.Expires)
            throw new RequestException(ClanErrors.RequestExpired, "The request has expired");
        if (request.Integer("resource_type") != plea.ResourceType
            || request.Integer("resource_id", long.MinValue) != plea.ResourceId)
            throw RequestException.Malformed("resource_id");
        if (!TryGive(donor, plea, Value(request)))
            throw new RequestException(ClanErrors.DonationLimit, "No more gifts to this request");

        // TryGive may have given less than was offered, so the client gets the new total, and how
        // many gifts this donor has now made to the request.
        return new() { ["resource_collected"] = plea.Collected, ["part"] = CountGifts(donor, plea) };
    }

    /// <summary>The player's open request, and every earlier one with gifts still to be collected.</summary>
    public JsonObject Check(Player player, Request request)
    {
        // The second condition keeps filled and expired requests in the list until their last gift
        // is grabbed.
        var pleas = database.All<ResourceRequest>(
            """
            SELECT * FROM requests WHERE player_id = @Id AND ((expires > @now AND collected < value)
                OR EXISTS (SELECT * FROM donations WHERE request_id = requests.id AND NOT is_grabbed))
            """,
            new { player.Id, now = time.Now });
        return new() { ["requests"] = pleas.ToJson(plea => plea.Id.AsText(), ToJson) };
    }

    /// <summary>Collecting a gift again succeeds, so that a client whose response was lost can ask once more.</summary>
    /// <returns>False if one of the gifts isn't the player's: an error would make the client retry for ever.</returns>
    public JsonObject Grab(Player player, Request request)
    {
        // Without Distinct, the ids 5 and 5 would count as two but match one row, and the player's
        // own gift would be refused. It is all or nothing: a single unknown or foreign id leaves
        // the whole list unmarked.
        var ids = request.List("donations", MaxGiftsPerGrab).Distinct().ToList();
        var areOwn = ids.Count == database.Number(
            """
            SELECT count(*) FROM donations JOIN requests ON requests.id = request_id
            WHERE donations.id IN @ids AND requests.player_id = @Id
            """,
            new { ids, player.Id });
        if (areOwn)
            database.Execute("UPDATE donations SET is_grabbed = 1 WHERE id IN @ids", new { ids });
        return new() { ["grabbed"] = areOwn };
    }

    /// <summary>Gives at most one gift's worth. The last gift may exceed what was needed: its donor pays for all of it.</summary>
    /// <returns>False if the donor can't give to this request any more.</returns>
    public bool TryGive(Member donor, ResourceRequest plea, double offered)
    {
        if (CountGifts(donor, plea) >= rules.GiftsPerDonor)
            return false;

        // A donor's share of the request is split evenly over their gifts. If the rules were a
        // share of 0.2 and 4 gifts, a request for 100 would allow floor(100 * 0.2 / 4) = 5 a gift,
        // and an offer of 8 would give 5. For a request of 10, the floor is 0 and the limit
        // becomes 1, so that small requests can be filled at all.
        var value = Math.Min(offered, Math.Max(1, Math.Floor(plea.Value * rules.DonorShare / rules.GiftsPerDonor)));
        // Callers read Collected and IsFilled from this object afterwards. The row is overwritten
        // with the same total, not incremented, so the plea must hold the current figure when it
        // is passed in.
        plea.Collected += value;
        database.Execute(
            """
            INSERT INTO donations (request_id, player_id, value) VALUES (@Id, @PlayerId, @value);
            UPDATE requests SET collected = @Collected WHERE id = @Id
            """,
            new { plea.Id, plea.Collected, donor.PlayerId, value });
        donor.GiftCount++;
        donor.Given += (long)value;
        roster.Save(donor);
        return true;
    }

    /// <summary>
    /// Ending a request early, instead of deleting it, lets the player still collect what was
    /// given.
    /// </summary>
    public void CloseRequestsOf(Member member) => database.Execute(
        "UPDATE requests SET expires = @now WHERE player_id = @PlayerId AND expires > @now",
        new { member.PlayerId, now = time.Now });

    public double Collected(string requestId) =>
        database.First<double>("SELECT collected FROM requests WHERE id = @requestId", new { requestId });

    public long CountWaitingGifts(string playerId) => database.Number(
        """
        SELECT count(*) FROM requests JOIN donations ON request_id = requests.id
        WHERE requests.player_id = @playerId AND NOT is_grabbed
        """,
        new { playerId });

    /// <summary>
    /// Filled requests count too, as long as they haven't expired.
    /// </summary>
    public List<long> RequestsHelpedBy(Member donor) => database.All<long>(
        """
        SELECT id FROM requests WHERE clan_id = @ClanId AND expires > @now
            AND EXISTS (SELECT * FROM donations WHERE request_id = requests.id AND player_id = @PlayerId)
        """,
        new { donor.ClanId, donor.PlayerId, now = time.Now });

    private static double Value(Request request) =>
        request.Amount("value") is > 0 and <= MaxValue and var value ? value : throw RequestException.Malformed("value");

    /// <summary>
    /// Collected gifts count as well, so grabbing one doesn't let its donor give again.
    /// </summary>
    private long CountGifts(Member donor, ResourceRequest plea) => database.Number(
        "SELECT count(*) FROM donations WHERE request_id = @Id AND player_id = @PlayerId", new { plea.Id, donor.PlayerId });

    private JsonObject ToJson(ResourceRequest plea)
    {
        // Lists only what is left to collect, so these gifts may add up to less than cur_value.
        // The expires_in below is the stored time of expiry, not a remaining duration.
        var gifts = database.All<(long Id, string Donor, double Value)>(
            "SELECT id, player_id, value FROM donations WHERE request_id = @Id AND NOT is_grabbed", new { plea.Id });
        return new()
        {
            ["request_id"] = plea.Id.AsText(),
            ["requester_id"] = plea.PlayerId,
            ["clan_id"] = plea.ClanId.AsText(),
            ["resource_id"] = plea.ResourceId,
            ["cur_value"] = plea.Collected,
            ["value"] = plea.Value,
            ["expires_in"] = plea.Expires,
            ["donations"] = gifts.ToJson(gift => new JsonObject
            {
                ["donation_id"] = gift.Id.AsText(),
                ["player_id"] = gift.Donor,
                ["value"] = gift.Value,
                ["resource_type"] = plea.ResourceType,
                ["resource_id"] = plea.ResourceId,
            }),
        };
    }
}
