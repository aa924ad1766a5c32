namespace Tarrowind.LocalServer.Clans;

/// <summary>Creates and edits clans.</summary>
internal sealed class ClanSettings(ClanRules rules, Roster roster, Membership membership, TimeProvider time)
{
    /// <returns>The clan without its members: the client adds the founder itself.</returns>
    public JsonObject Create(Player player, Request request)
    {
        var clan = roster.AddClan(time.Now);
        Edit(clan, Role.Administrator, request);
        membership.Admit(roster.AddMember(player.Id, clan.Id, player.Score), Role.Administrator);
        return roster.GetClan(clan.Id).ToJson(rules);
    }

    public JsonObject Update(Player player, Request request)
    {
        var editor = roster.Require(player.Id, Role.Moderator, request.Integer("clan[id]"));
        Edit(roster.GetClan(editor.ClanId), editor.Role, request);
        return new() { ["successful"] = true, ["updated_clan"] = roster.GetClan(editor.ClanId).ToJson(rules) };
    }

    private void Edit(Clan clan, Role editor, Request request)
    {
        clan.Icon = request.Icon("clan[icon]");
        clan.JoinRequirement = request.Amount("clan[join_requirement]");

        // Moderators' clients also send the fields below, but with values that may be out of date.
        if (editor == Role.Administrator)
        {
            clan.Title = request.Title("clan[title]", 3, 25);
            clan.Description = request.Words("clan[description]", 0, 255);
            clan.IsPublic = request.Flag("clan[is_public]");
            clan.Country = request.Country("clan[country]");
        }

        roster.Save(clan);
    }
}
