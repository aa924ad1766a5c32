namespace Tarrowind.LocalServer.Clans;

/// <summary>
/// Each weekend, from Saturday noon to Sunday morning UTC, clans of similar strength compete by the score that their members
/// gain. If nobody is playing at noon, the battle begins with the next command.
/// </summary>
internal sealed class Battles(ClanRules rules, Roster roster, Badges badges, Database database, TimeProvider time)
{
    private const long Week = 7 * UnixTime.Day;

    /// <summary>Battles begin whole weeks after this time. It is before 1970, in case the clock is reset to that year.</summary>
    private const long SomeSaturdayNoon = 2 * UnixTime.Day + 12 * UnixTime.Hour - Week;

    /// <summary>
    /// Battles end at 6:00 UTC. On Sunday that is Saturday evening in Honolulu and Sunday evening in Auckland, so that everybody
    /// who plays on weekend afternoons and evenings sees the battle and its end.
    /// </summary>
    private const long FromEndToNoon = 6 * UnixTime.Hour;

    /// <summary>A battle that is set up late lasts this long, but not beyond the start of the next one.</summary>
    private const long ShortestBattle = 4 * UnixTime.Hour;

    private const int ClansPerBattle = 5;
    private const int FightersShown = 50;

    public long LatestStart => (time.Now - SomeSaturdayNoon) / Week * Week + SomeSaturdayNoon;

    /// <summary>When the member's next battle begins; -1 while the clan is too small for one.</summary>
    public long NextStartFor(Member member) =>
        roster.GetClan(member.ClanId).MemberCount >= rules.MinBattleMembers ? LatestStart + Week : -1;

    /// <summary>Sets up this week's battles. Even if that happens late, they end by the time the next ones begin.</summary>
    public void Begin(long starts)
    {
        var morning = time.Now + UnixTime.Day - (time.Now - starts + FromEndToNoon) % UnixTime.Day;
        var ends = Math.Min(Math.Max(morning, time.Now + ShortestBattle), starts + Week);
        var clans = database.All<long>(
            "SELECT id FROM clans WHERE is_deleted = 0 AND member_count >= @MinBattleMembers ORDER BY score DESC, id", rules);
        var battleCount = (clans.Count + ClansPerBattle - 1) / ClansPerBattle;
        database.Execute("UPDATE members SET battle_id = -1 WHERE battle_id > 0");

        // Spread evenly, so that the weakest clan is not left to fight alone.
        foreach (var rivals in clans.Index().GroupBy(clan => clan.Index * (long)battleCount / clans.Count, clan => clan.Item))
        {
            var battleId = database.Number(
                "INSERT INTO battles (starts, ends) VALUES (@starts, @ends) RETURNING id",
                new { starts, ends });
            database.Execute(
                $"""
                INSERT INTO battle_clans (battle_id, clan_id, updated)
                    SELECT @battleId, id, @starts FROM clans WHERE id IN @rivals;
                UPDATE members SET battle_id = @battleId WHERE clan_id IN @rivals AND role > {Role.Applicant:D};
                INSERT INTO fighters (battle_id, player_id, clan_id, start_score)
                    SELECT battle_id, player_id, clan_id, score FROM members
                    WHERE clan_id IN @rivals AND role > {Role.Applicant:D}
                """,
                new { battleId, starts, rivals = rivals.ToList() });
        }
    }

    /// <summary>Counts a victory for the best clan of each battle that has ended, if it scored at all.</summary>
    public void DecideEnded()
    {
        var ended = database.All<long>("SELECT id FROM battles WHERE is_decided = 0 AND ends <= @now", new { now = time.Now });
        foreach (var id in ended)
        {
            database.Execute("UPDATE battles SET is_decided = 1 WHERE id = @id", new { id });
            if (Standings(id) is not [{ Score: > 0 } winner, ..])
                continue;

            database.Execute("UPDATE clans SET battles_won = battles_won + 1 WHERE id = @ClanId", new { winner.ClanId });
            badges.Award(roster.GetClan(winner.ClanId));
        }
    }

    public bool IsFighting(long clanId) => time.Now < database.Number(
        "SELECT ends FROM battles WHERE id = (SELECT max(battle_id) FROM battle_clans WHERE clan_id = @clanId)", new { clanId });

    /// <summary>Updates a member's score in a running battle from their new total score.</summary>
    public void Report(Member member, double totalScore)
    {
        var score = Math.Max(0, totalScore - member.BattleStartScore);
        if (member.BattleId < 0 || score == member.BattleScore || time.Now >= Find(member.BattleId).Ends)
            return;

        database.Execute(
            """
            UPDATE fighters SET score = @score WHERE battle_id = @BattleId AND player_id = @PlayerId;
            UPDATE battle_clans SET score = score + @gain, updated = @now WHERE battle_id = @BattleId AND clan_id = @ClanId
            """,
            new { member.BattleId, member.PlayerId, member.ClanId, score, gain = score - member.BattleScore, now = time.Now });
    }

    public JsonObject Info(Request request)
    {
        var id = request.Integer("battle_id");
        var (starts, ends) = Find(id);
        var clans = Standings(id).ToJson(clan =>
            new JsonObject { ["id"] = clan.ClanId.AsText(), ["score"] = clan.Score, ["time_upd"] = clan.Updated });
        var battle = new JsonObject { ["id"] = id, ["start_date"] = starts, ["end_date"] = ends, ["clans"] = clans };
        return new() { ["battle"] = battle };
    }

    public JsonObject TopUsers(Request request) =>
        new() { ["users"] = Best(request.Integer("battle_id"), FightersShown).ToJson(fighter => fighter.ToJson()) };

    public JsonObject GrabReward(Player player, Request request)
    {
        // The client may ask too early if its clock is ahead. Throws, because after "false" it would never ask again.
        var id = request.Integer("battle_id");
        if (time.Now < Find(id).Ends)
            throw new RequestException(ClanErrors.TooSoon, "The battle has not ended");

        // Repeated requests get the same response: the first may have been lost, and the game pays out only once.
        return new() { ["success"] = Best(id, rules.PersonalPrizes).Exists(fighter => fighter.PlayerId == player.Id) };
    }

    private (long Starts, long Ends) Find(long id) =>
        database.All<(long, long)>("SELECT starts, ends FROM battles WHERE id = @id", new { id }) is [var battle]
            ? battle
            : throw new RequestException(ClanErrors.NotFound, "No such battle");

    // The client sorts clans and fighters in the same way, to work out ranks and prizes for itself.
    private List<(long ClanId, double Score, long Updated)> Standings(long id) => database.All<(long, double, long)>(
        """
        SELECT clan_id, score, updated FROM battle_clans WHERE battle_id = @id
        ORDER BY score DESC, updated, CAST(clan_id AS TEXT)
        """,
        new { id });

    private List<Member> Best(long id, int count) => database.All<Member>(
        $"""
        SELECT player_id, fighters.clan_id, fighters.battle_id, start_score AS battle_start_score, fighters.score AS battle_score,
            start_score + fighters.score AS score, coalesce(role, {Role.Member:D}) AS role, joined, last_online
        FROM fighters LEFT JOIN members USING (player_id, clan_id)
        WHERE fighters.battle_id = @id ORDER BY fighters.score DESC, player_id LIMIT @count
        """,
        new { id, count });
}
