namespace Tarrowind.LocalServer.Clans;

/// <summary>
/// Sample players do what a player without others would miss: they answer applications, give to requests, and win enough
/// waves to keep the tops of the day and the week and the battles from being empty.
/// </summary>
internal sealed class SamplePlayers(
    Players players, Roster roster, Membership membership, MemberStatus status, Sharing sharing, Database database,
    TimeProvider time)
{
    private const long ResponseSeconds = 20;

    /// <summary>Few enough for a real player to overtake them.</summary>
    private const int MostWaves = 3;

    private const double ShareWhoPlay = 0.3;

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
            SELECT requests.* FROM sample_clans CROSS JOIN requests USING (clan_id)
            WHERE collected < value AND created <= @due AND expires > created + {ResponseSeconds}
            """,
            times);
        pleas.ForEach(Give);
    }

    private void Answer(Member applicant)
    {
        if (!membership.TryAccept(SamplesIn(applicant.ClanId)[0], applicant))
            roster.Remove(applicant, Standing.NoClan);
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
        "SELECT * FROM member_records JOIN sample_players USING (player_id) WHERE clan_id = @clanId ORDER BY role DESC",
        new { clanId });
}
