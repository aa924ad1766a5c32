namespace Tarrowind.LocalServer.Clans;

/// <summary>Loads and stores clans, members and accounts, and checks a player's right to act in a clan.</summary>
internal sealed class Roster(Database database, TimeProvider time)
{
    /// <summary>Leaves out I, O, 0 and 1, which players would mistake for each other.</summary>
    private const string TagLetters = "ABCDEFGHJKLMNPQRSTUVWXYZ23456789";

    public Clan? FindClan(long id) => database.First<Clan>("SELECT * FROM clan_records WHERE id = @id", new { id });

    public Clan GetClan(long id) => FindClan(id) ?? throw new RequestException(ClanErrors.NotFound, "No such clan");

    /// <summary>Returns the clans in the order of <paramref name="ids"/>, and skips unknown ids.</summary>
    public List<Clan> FindClans(List<long> ids) =>
        [.. database.All<Clan>("SELECT * FROM clan_records WHERE id IN @ids", new { ids }).OrderBy(clan => ids.IndexOf(clan.Id))];

    /// <summary>Adds a clan without settings or members.</summary>
    public Clan AddClan(long created)
    {
        var id = database.Number("SELECT coalesce(max(id), 0) + 1 FROM clans");
        database.Execute(
            "INSERT INTO clans (id, tag, created) VALUES (@id, @tag, @created)", new { id, tag = TagOf(id), created });
        return GetClan(id);
    }

    public void Save(Clan clan) => database.Execute(
        """
        UPDATE clans SET title = @Title, search_title = @SearchTitle, description = @Description, icon = @Icon,
            country = @Country, is_public = @IsPublic, join_requirement = @JoinRequirement
        WHERE id = @Id
        """,
        clan);

    /// <summary>Updates the clan's member count and score from its members.</summary>
    public Clan Recount(long clanId)
    {
        database.Execute(
            $"""
            UPDATE clans SET (member_count, score) =
                (SELECT count(*), total(score) FROM members WHERE clan_id = @clanId AND role > {Role.Applicant:D})
            WHERE id = @clanId
            """,
            new { clanId });
        return GetClan(clanId);
    }

    public Member? FindMember(string playerId) =>
        database.First<Member>("SELECT * FROM member_records WHERE player_id = @playerId", new { playerId });

    /// <summary>Members and applicants, the best score first.</summary>
    public List<Member> MembersOf(long clanId) => database.All<Member>(
        "SELECT * FROM member_records WHERE clan_id = @clanId ORDER BY score DESC, joined, player_id", new { clanId });

    /// <summary>
    /// The player's membership. Throws, with <paramref name="code"/>, if their role is below <paramref name="role"/>.
    /// </summary>
    /// <param name="clanId">Null for commands that name no clan and refer to the player's own.</param>
    public Member Require(string playerId, Role role, long? clanId = null, int code = ClanErrors.NoRight) =>
        FindMember(playerId) is { } member && member.Role >= role && member.ClanId == (clanId ?? member.ClanId)
            ? member
            : throw new RequestException(code, $"This takes the role {role} in the clan");

    /// <summary>Call when the player has sent a command: others then see them as online.</summary>
    public void NoteOnline(string playerId) => database.Execute(
        "UPDATE members SET last_online = @Now WHERE player_id = @playerId", new { time.Now, playerId });

    /// <summary>Adds the player as an applicant.</summary>
    public Member AddMember(string playerId, long clanId, double score)
    {
        var added = database.Execute(
            $"""
            INSERT OR IGNORE INTO members (player_id, clan_id, role, joined, last_online, score)
            VALUES (@playerId, @clanId, {Role.Applicant:D}, @now, @now, @score)
            """,
            new { playerId, clanId, score, now = time.Now });
        return added > 0 ? FindMember(playerId)! : throw new RequestException(ClanErrors.AlreadyInClan, "Already in a clan");
    }

    public void Save(Member member) => database.Execute(
        """
        UPDATE members SET role = @Role, joined = @Joined, last_online = @LastOnline, score = @Score, spheres = @Spheres,
            last_read = @LastRead, gift_count = @GiftCount, given = @Given, requested = @Requested
        WHERE player_id = @PlayerId
        """,
        member);

    public void Remove(Member member, MembershipStatus exit, string removedBy = "")
    {
        database.Execute("DELETE FROM members WHERE player_id = @PlayerId", new { member.PlayerId });
        var account = AccountOf(member.PlayerId);
        account.Exit = exit;
        account.ExitClanId = member.ClanId;
        account.RemovedBy = removedBy;
        Save(account);
    }

    public Account AccountOf(string playerId) =>
        database.First<Account>("SELECT * FROM accounts WHERE player_id = @playerId", new { playerId })
        ?? new Account { PlayerId = playerId };

    public void Save(Account account) => database.Execute(
        """
        REPLACE INTO accounts
        VALUES (@PlayerId, @AcceptsPushes, @Exit, @ExitClanId, @RemovedBy, @KickDay, @Kicks, @NextGlobalMessage, @NextRequest)
        """,
        account);

    // Multiplying by an odd number scrambles the 30 bits of six letters without giving two ids the same tag.
    private static string TagOf(long id) =>
        string.Concat(Enumerable.Range(0, 6).Select(letter => TagLetters[(int)((id * 663_608_943) >> (5 * letter)) & 31]));
}
