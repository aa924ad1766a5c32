namespace Tarrowind.LocalServer.Clans;

/// <summary>Tells clients a single player's clan status and news, and receives the player's score.</summary>
internal sealed class MemberStatus(
    Roster roster, Timeline timeline, Badges badges, Perks perks, Sharing sharing, Battles battles,
    Database database, TimeProvider time)
{
    private const int LeadersShown = 3;

    public JsonObject View(string playerId)
    {
        if (roster.FindMember(playerId) is { } member)
            return new() { ["state"] = (int)MembershipStatus.InClan, ["clan_user"] = member.ToJson() };

        var account = roster.AccountOf(playerId);
        // The clan may have been lost with part of the database.
        if (account.Exit == MembershipStatus.NoClan || roster.FindClan(account.ExitClanId) is not { } clan)
            return new() { ["state"] = (int)MembershipStatus.NoClan };

        return new()
        {
            ["state"] = (int)account.Exit,
            ["clan_title"] = clan.Title,
            ["clan_icon"] = JsonNode.Parse(clan.Icon),
            ["kicked_by"] = account.RemovedBy,
        };
    }

    /// <summary>A member's overview of their clan. Applicants and strangers get one without the clan's data.</summary>
    public JsonObject MainInfo(Request request)
    {
        var playerId = request.Text("player_id");
        var member = roster.FindMember(playerId) is { Role: >= Role.Member } found ? found : null;
        var info = new JsonObject
        {
            ["last_entry"] = member?.LastRead ?? 0,
            ["unread"] = member == null ? 0 : timeline.CountUnread(member),
            ["amount_donations"] = sharing.CountWaitingGifts(playerId),
            ["next_battle_time"] = member == null ? -1 : battles.NextStartFor(member),
            ["have_battle"] = member != null && battles.IsFighting(member.ClanId),
            ["events"] = new JsonObject(),
            ["given_resources"] = member == null ? [] : sharing.RequestsHelpedBy(member).ToJson(id => id),
            ["perks"] = member == null ? [] : perks.Of(member.ClanId),
        };

        // On this server, top clans earn a badge, never a reward.
        if (request.Flag("with_top_reward"))
            info["top"] = new JsonObject { ["date_reward"] = 0, ["place_reward"] = 0 };
        return info;
    }

    public JsonObject AcceptPushes(Player player, Request request)
    {
        var account = roster.AccountOf(player.Id);
        account.AcceptsPushes = request.Flag("accept");
        roster.Save(account);
        return new() { ["sent_successful"] = true };
    }

    public JsonObject UpdateScore(Player player, Request request)
    {
        var member = roster.Require(player.Id, Role.Applicant, request.Integer("clan_id"));
        var score = request.Amount("score");
        var spheres = request.Integer("spheres_count", 0, int.MaxValue);
        var counts = member.Role >= Role.Member;
        if (counts)
        {
            // Fewer spheres than last time mean that the player's count was reset, not that the clan loses any.
            perks.Collect(member, Math.Max(0, spheres - member.Spheres));
            member.Spheres = spheres;
        }

        return new() { ["score_updated"] = counts, ["clan_score"] = SetScore(member, score).Score };
    }

    /// <summary>
    /// Updates a player's total score in their clan, its rankings and its battle. An applicant's score is only stored.
    /// </summary>
    public Clan SetScore(Member member, double score)
    {
        if (member.Role >= Role.Member)
        {
            AnnounceNewLeader(member, score);
            battles.Report(member, score);
            database.Execute(
                "UPDATE clans SET daily_gain = daily_gain + @gain, weekly_gain = weekly_gain + @gain WHERE id = @ClanId",
                new { member.ClanId, gain = score - member.Score });
        }

        member.Score = score;
        member.LastOnline = time.Now;
        roster.Save(member);
        var clan = roster.Recount(member.ClanId);
        badges.Award(clan);
        return clan;
    }

    private void AnnounceNewLeader(Member member, double score)
    {
        var rivals = database.All<(string Id, double Score)>(
            $"""
            SELECT player_id, score FROM members WHERE clan_id = @ClanId AND role > {Role.Applicant:D} AND player_id != @PlayerId
            ORDER BY score DESC LIMIT {LeadersShown - 1}
            """,
            new { member.ClanId, member.PlayerId });
        if (rivals is not [var best, ..] || member.Score > best.Score || score <= best.Score)
            return;

        var leaders = rivals.Prepend((Id: member.PlayerId, Score: score))
            .ToJson(leader => new JsonObject { ["player_id"] = leader.Id, ["score"] = leader.Score });
        timeline.Add(member, ItemType.NewLeader, new() { ["player_top"] = leaders });
    }
}
