namespace Tarrowind.LocalServer.Clans;

/// <summary>Joining and leaving clans, and changing roles in them.</summary>
internal sealed class Membership(
    ClanRules rules, Roster roster, Timeline timeline, Badges badges, Sharing sharing, Database database, TimeProvider time)
{
    public void Join(Player player, Request request) =>
        Join(player.Id, roster.GetClan(request.Integer("clan_id")), request.Amount("score"));

    /// <summary>Makes a player leave their clan, if they have one, and join or apply to another.</summary>
    public void Move(Player player, Clan clan)
    {
        if (roster.FindMember(player.Id) is { } member)
            Depart(member, MembershipStatus.Left, ItemType.Left, by: null);
        Join(player.Id, clan, player.Score);
    }

    /// <returns>False for a player who isn't in that clan, which makes the client look up where they really are.</returns>
    public JsonObject Leave(Player player, Request request)
    {
        var member = roster.FindMember(player.Id);
        if (member?.ClanId != request.Integer("clan_id"))
            return new() { ["successful"] = false };

        if (member.Role == Role.Administrator)
            Disband(member);
        else if (member.Role == Role.Applicant)
            roster.Remove(member, MembershipStatus.NoClan);
        else
            Depart(member, MembershipStatus.Left, ItemType.Left, by: null);
        return new() { ["successful"] = true };
    }

    public void Delete(Player player, Request request) =>
        Disband(roster.Require(player.Id, Role.Administrator, request.Integer("clan_id")));

    /// <summary>Kicks a member or declines an applicant.</summary>
    public void Kick(Player player, Request request)
    {
        var (moderator, target) = ModeratorAndTarget(player, request);
        if (target.Role == Role.Applicant)
        {
            roster.Remove(target, MembershipStatus.NoClan);
            return;
        }

        var account = roster.AccountOf(player.Id);
        account.Kicks = account.KickDay == time.Today ? account.Kicks + 1 : 1;
        account.KickDay = time.Today;
        if (account.Kicks > rules.KicksPerDay)
            throw new RequestException(ClanErrors.KickLimit, "No more kicks today");

        roster.Save(account);
        Depart(target, MembershipStatus.Kicked, ItemType.Kicked, moderator);
    }

    /// <summary>Accepts an applicant or makes a member a moderator.</summary>
    public void Promote(Player player, Request request)
    {
        var (moderator, target) = ModeratorAndTarget(player, request);
        if (target.Role != Role.Applicant)
            ChangeRole(moderator, target, Role.Member, Role.Moderator, ItemType.Promoted);
        else if (!TryAccept(moderator, target))
            throw new RequestException(ClanErrors.NotPossible, "The clan is full");
    }

    public void Demote(Player player, Request request)
    {
        var (moderator, target) = ModeratorAndTarget(player, request);
        ChangeRole(moderator, target, Role.Moderator, Role.Member, ItemType.Demoted);
    }

    public JsonObject ListApplicants(Request request)
    {
        var moderator = roster.Require(request.Text("admin_id"), Role.Moderator, request.Integer("clan_id"));
        var applicants = ApplicantsTo(moderator.ClanId);
        return new() { ["incoming"] = applicants.ToJson(member => member.PlayerId, member => member.ToJson()) };
    }

    /// <returns>False if the clan is full.</returns>
    public bool TryAccept(Member moderator, Member applicant)
    {
        if (roster.GetClan(applicant.ClanId).MemberCount >= rules.Capacity)
            return false;

        timeline.Add(applicant, ItemType.Accepted, Actor(moderator));
        Admit(applicant, Role.Member);
        return true;
    }

    /// <summary>Makes an applicant a member. Earlier messages don't count as unread.</summary>
    public void Admit(Member applicant, Role role)
    {
        applicant.Role = role;
        applicant.Joined = time.Now;
        applicant.LastRead = timeline.NewestId(applicant.ClanId);
        roster.Save(applicant);
        badges.Award(roster.Recount(applicant.ClanId));
    }

    private void Join(string playerId, Clan clan, double score)
    {
        var member = roster.AddMember(playerId, clan.Id, score);
        if (clan.IsDeleted || clan.MemberCount >= rules.Capacity || member.Score < clan.JoinRequirement
            || (!clan.IsPublic && ApplicantsTo(clan.Id).Count > rules.MaxApplicants))
            throw new RequestException(ClanErrors.ClanChanged, "The clan cannot be joined");

        if (!clan.IsPublic)
            return;

        timeline.Add(member, ItemType.Joined);
        Admit(member, Role.Member);
    }

    private List<Member> ApplicantsTo(long clanId) => roster.MembersOf(clanId).FindAll(member => member.Role == Role.Applicant);

    /// <summary>Nobody can act on a player of their own rank or above, and so not on themselves either.</summary>
    private (Member Moderator, Member Target) ModeratorAndTarget(Player player, Request request)
    {
        var moderator = roster.Require(player.Id, Role.Moderator, request.Integer("clan_id"));
        var target = roster.FindMember(request.Text("player_id"));
        if (target?.ClanId != moderator.ClanId)
            throw new RequestException(ClanErrors.NotFound, "No such player in this clan");

        // Refuses if the role isn't the one that the moderator saw. Somebody else may have just let an applicant in: accepting
        // them again would promote them, and declining them would kick them. Older clients don't send the role.
        if (request.Has("old_role") && request.Integer("old_role") != (long)target.Role)
            throw new RequestException(ClanErrors.NotPossible, "That player's role has changed");

        return target.Role < moderator.Role
            ? (moderator, target)
            : throw new RequestException(ClanErrors.NoRight, "Not above that player");
    }

    private void ChangeRole(Member moderator, Member target, Role from, Role to, ItemType news)
    {
        if (moderator.Role != Role.Administrator)
            throw new RequestException(ClanErrors.NoRight, "Only the administrator changes roles");
        if (target.Role != from)
            throw new RequestException(ClanErrors.NotPossible, $"That player is no {from}");

        target.Role = to;
        roster.Save(target);
        timeline.Add(target, news, Actor(moderator));
    }

    private void Depart(Member member, MembershipStatus exit, ItemType news, Member? by)
    {
        timeline.Add(member, news, by == null ? null : Actor(by));
        sharing.CloseRequestsOf(member);
        roster.Remove(member, exit, by?.PlayerId ?? "");
        roster.Recount(member.ClanId);
    }

    // Keeps the clan's row, since old messages and battles still show it.
    private void Disband(Member administrator)
    {
        foreach (var member in roster.MembersOf(administrator.ClanId))
        {
            sharing.CloseRequestsOf(member);
            roster.Remove(
                member, member.Role == Role.Applicant ? MembershipStatus.NoClan : MembershipStatus.Disbanded,
                administrator.PlayerId);
        }

        database.Execute(
            "UPDATE clans SET is_deleted = 1, member_count = 0, score = 0, old_place = 0 WHERE id = @ClanId",
            new { administrator.ClanId });
    }

    private static JsonObject Actor(Member moderator) => new() { ["admin_id"] = moderator.PlayerId };
}
