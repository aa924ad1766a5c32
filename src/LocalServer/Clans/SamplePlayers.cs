namespace Tarrowind.LocalServer.Clans;

/// <summary>Sample players answer applications and give to requests, so that nobody waits for them in vain.</summary>
internal sealed class SamplePlayers(Roster roster, Membership membership, Sharing sharing, Database database, TimeProvider time)
{
    private const long ResponseSeconds = 20;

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
