namespace Tarrowind.LocalServer.Clans;

/// <summary>
/// Sample players keep a lone player company: they answer applications, give to requests, join clans founded by real players, and
/// win enough waves to fill the battles and the daily and weekly rankings.
/// </summary>
internal sealed class SamplePlayers(
    ClanRules rules, Players players, Roster roster, Membership membership, MemberStatus status, Sharing sharing,
    Database database, TimeProvider time)
{
    private const long ResponseSeconds = 20;
    private const long LongestAbsence = 9 * UnixTime.Hour;

    /// <summary>Most waves won at a time, few enough for a real player to overtake the sample players.</summary>
    private const int MostWaves = 3;

    private const double ShareWhoPlay = 0.3;

    /// <summary>No more sample players join a founder's clan of this size, to leave room for friends.</summary>
    private const int FullCompany = 12;

    private long lastMinute;

    /// <summary>
    /// Sends sample players to founders' clans: two within minutes, enough for the battles, and then one a day.
    /// </summary>
    public void FollowFounders(bool isNewDay)
    {
        if (isNewDay)
            JoinClansBelow(FullCompany);

        // At most once a minute, because this looks at every clan.
        if (time.Now / 60 is var minute && minute != lastMinute)
        {
            lastMinute = minute;
            JoinClansBelow(rules.MinBattleMembers);
        }
    }

    /// <summary>Lets some sample players win a few waves. Days on which the server was off aren't made up for.</summary>
    public void Play(bool isNewWeek)
    {
        var random = new Random((int)(time.Now % int.MaxValue));
        var samples = database.All<Player>("SELECT players.* FROM sample_players JOIN players ON id = player_id ORDER BY number");
        foreach (var player in samples)
        {
            var waves = random.NextDouble() < ShareWhoPlay ? 1 + random.Next(MostWaves) : 0;
            player.SetScore(player.Score + waves, time.Today);
            SetWeeklyScore(player, (isNewWeek ? 0 : player.WeeklyScore) + waves);
            players.Save(player);
            if (waves > 0 && roster.FindMember(player.Id) is { } member)
                status.SetScore(member, player.Score);
        }

        // Marks all sample players as online within the last hours, however long the server was off.
        database.Execute(
            """
            UPDATE members SET last_online = min(@Now, max(last_online, @Now - abs(random() % @LongestAbsence)))
            WHERE player_id IN (SELECT player_id FROM sample_players)
            """,
            new { time.Now, LongestAbsence });
    }

    /// <summary>Sets the weekly score both in its column, for rankings, and in the game's data, for profiles.</summary>
    public static void SetWeeklyScore(Player player, double score)
    {
        player.WeeklyScore = score;
        player.Data = new JsonObject { ["core_weekly_score"] = score }.ToJsonString();
    }

    public void Respond()
    {
        var times = new { now = time.Now, due = time.Now - ResponseSeconds };
        var applicants = database.All<string>(
            $"""
            SELECT player_id FROM sample_clans CROSS JOIN members USING (clan_id)
            WHERE role = {Role.Applicant:D} AND joined <= @due
            """,
            times);
        foreach (var id in applicants)
            Answer(roster.FindMember(id)!);

        // Includes requests that expired while the game was closed: sample players would have given in the meantime.
        var pleas = database.All<ResourceRequest>(
            $"""
            SELECT requests.* FROM (SELECT DISTINCT clan_id FROM sample_players CROSS JOIN members USING (player_id))
            CROSS JOIN requests USING (clan_id)
            WHERE collected < value AND created <= @due AND expires > created + {ResponseSeconds}
            """,
            times);
        pleas.ForEach(Give);
    }

    /// <summary>
    /// Sends a sample player to each real player's clan below this size, but never back to the one they last left or that refused
    /// them. Sends none if clans outnumber sample players: real players then have each other.
    /// </summary>
    private void JoinClansBelow(int size)
    {
        // Skips a clan if @size sample players have already left it or been turned away. CROSS JOIN makes SQLite begin with the
        // few sample players, not with everybody.
        var clans = database.All<long>(
            """
            SELECT id FROM clans
            WHERE is_deleted = 0 AND id NOT IN (SELECT clan_id FROM sample_clans)
                AND (SELECT count(*) FROM clans WHERE is_deleted = 0) <= (SELECT count(*) FROM sample_players)
                AND (SELECT count(*) FROM members WHERE clan_id = clans.id) < @size
                AND (SELECT count(*) FROM sample_players CROSS JOIN accounts USING (player_id)
                    WHERE exit_clan_id = clans.id) < @size
            ORDER BY join_requirement
            """,
            new { size });
        foreach (var clan in clans.Select(roster.GetClan))
        {
            var follower = database.First<Player>(
                $"""
                SELECT players.* FROM sample_players CROSS JOIN players ON players.id = player_id
                    LEFT JOIN members USING (player_id) LEFT JOIN clans ON clans.id = clan_id LEFT JOIN accounts USING (player_id)
                WHERE players.score >= @JoinRequirement AND exit_clan_id IS NOT @Id
                    AND (role IS NULL OR (role = {Role.Member:D} AND member_count > @MinBattleMembers
                        AND clan_id IN (SELECT clan_id FROM sample_clans)))
                ORDER BY role, member_count DESC, players.score LIMIT 1
                """,
                new { clan.Id, clan.JoinRequirement, rules.MinBattleMembers });
            // The remaining clans require at least as high a score, so they would hardly find anybody either.
            if (follower == null)
                return;

            membership.Move(follower, clan);
        }
    }

    private void Answer(Member applicant)
    {
        if (!membership.TryAccept(SamplesIn(applicant.ClanId)[0], applicant))
            roster.Remove(applicant, MembershipStatus.NoClan);
    }

    // Donors give one gift each, in turn, until the request is filled.
    private void Give(ResourceRequest plea)
    {
        var donors = new Queue<Member>(SamplesIn(plea.ClanId));
        while (!plea.IsFilled && donors.TryDequeue(out var donor))
        {
            if (sharing.TryGive(donor, plea, plea.Value))
                donors.Enqueue(donor);
        }
    }

    private List<Member> SamplesIn(long clanId) => database.All<Member>(
        $"""
        SELECT * FROM member_records JOIN sample_players USING (player_id) WHERE clan_id = @clanId AND role > {Role.Applicant:D}
        ORDER BY role DESC
        """,
        new { clanId });
}
