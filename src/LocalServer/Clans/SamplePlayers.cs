namespace Tarrowind.LocalServer.Clans;

/// <summary>
/// Sample players do what a player without others would miss: they answer applications, give to requests, join the clans that
/// players found, and win enough waves to keep the tops of the day and the week and the battles from being empty.
/// </summary>
internal sealed class SamplePlayers(
    ClanRules rules, Players players, Roster roster, Membership membership, MemberStatus status, Sharing sharing,
    Database database, TimeProvider time)
{
    private const long ResponseSeconds = 20;
    private const long LongestAbsence = 9 * UnixTime.Hour;

    /// <summary>Few enough for a real player to overtake them.</summary>
    private const int MostWaves = 3;

    private const double ShareWhoPlay = 0.3;

    /// <summary>They leave room for friends in a founder's clan.</summary>
    private const int FullCompany = 12;

    private long lastMinute;

    /// <summary>A founder's clan gets two members within minutes, enough for the battles, and then one a day.</summary>
    public void FollowFounders(bool isNewDay)
    {
        if (isNewDay)
            JoinClansBelow(FullCompany);

        // Not before each command: this looks at every clan.
        if (time.Now / 60 is var minute && minute != lastMinute)
        {
            lastMinute = minute;
            JoinClansBelow(rules.MinBattleMembers);
        }
    }

    /// <summary>Some of them win a few waves. Days on which the server was off are not made up for.</summary>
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

        // The others have looked in too, however long the server was off.
        database.Execute(
            """
            UPDATE members SET last_online = min(@Now, max(last_online, @Now - abs(random() % @LongestAbsence)))
            WHERE player_id IN (SELECT player_id FROM sample_players)
            """,
            new { time.Now, LongestAbsence });
    }

    /// <summary>The tops rank the column, and profiles show what is in the game's data.</summary>
    public static void SetWeeklyScore(Player player, double score) =>
        (player.WeeklyScore, player.Data) = (score, new JsonObject { ["core_weekly_score"] = score }.ToJsonString());

    public void Respond()
    {
        var times = new { now = time.Now, due = time.Now - ResponseSeconds };
        var applicants = database.All<string>(
            "SELECT player_id FROM sample_clans CROSS JOIN members USING (clan_id) WHERE role = 0 AND joined <= @due", times);
        foreach (var id in applicants)
            Answer(roster.FindMember(id)!);

        // Also to a request that ran out while the game was closed: they would have given in the meantime.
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
    /// One sample player joins each founder's clan with fewer members than this, or applies to it. They come from the largest
    /// sample clan. Who was turned away does not come again, and a founder who has turned away so many is left in peace. Where
    /// there are more clans than sample players, nobody follows: players have each other there.
    /// </summary>
    private void JoinClansBelow(int size)
    {
        // CROSS JOIN makes SQLite begin with the few sample players, not with everybody.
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
                """
                SELECT players.* FROM sample_players CROSS JOIN players ON players.id = player_id
                    LEFT JOIN members USING (player_id) LEFT JOIN clans ON clans.id = clan_id LEFT JOIN accounts USING (player_id)
                WHERE players.score >= @JoinRequirement AND exit_clan_id IS NOT @Id AND (role IS NULL
                    OR (role = 1 AND member_count > @MinBattleMembers AND clan_id IN (SELECT clan_id FROM sample_clans)))
                ORDER BY role, member_count DESC, players.score LIMIT 1
                """,
                new { clan.Id, clan.JoinRequirement, rules.MinBattleMembers });
            // Then there is nobody for the others either, which ask for more.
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

    // One gift each, round after round.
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
        """
        SELECT * FROM member_records JOIN sample_players USING (player_id) WHERE clan_id = @clanId AND role > 0
        ORDER BY role DESC
        """,
        new { clanId });
}
