/*
 * Carries one clan's record from the database to the responses. Figures that are counted or set
 * elsewhere, such as ranks and the member count, can be set at creation alone, so changing them
 * takes an update in the database and a fresh load. ToJson builds the form that clients read, and
 * callers such as ClanLists add members or badges to it.
 */
namespace Tarrowind.LocalServer.Clans;

/// <summary>A row of the view <c>clan_records</c>. The settable properties are those that the clan's leaders may edit.</summary>
internal sealed class Clan
{
    public long Id { get; init; }
    public string Tag { get; init; } = "";
    public long Created { get; init; }
    public bool IsDeleted { get; init; }
    public string Title { get; set; } = "";
    public string Description { get; set; } = "";

    /// <summary>JSON text.</summary>
    public string Icon { get; set; } = "";

    public string Country { get; set; } = "";
    public bool IsPublic { get; set; }
    /// <summary>
    /// The score that a player needs in order to join. ClanLists compares it with the score in the
    /// request.
    /// </summary>
    public double JoinRequirement { get; set; }
    public int MemberCount { get; init; }
    public double Score { get; init; }
    public long Place { get; init; }
    /// <summary>
    /// ClanCalendar sets this at the first command of a new day, from the order by score at that
    /// moment.
    /// </summary>
    public long OldPlace { get; init; }
    public long LocalPlace { get; init; }

    /// <summary>All spheres that were ever collected.</summary>
    public long Spheres { get; init; }

    /// <summary>JSON text, in the format that clients read.</summary>
    public string Perks { get; init; } = "[]";

    public int BattlesWon { get; init; }

    /// <summary>
    /// ClanLists.Search lowers its search text in the same way and compares case-sensitively, so
    /// both must change together.
    /// </summary>
    public string SearchTitle => Title.ToLowerInvariant();

    /// <summary>
    /// Builds the icon text from the index alone: 5 gives {"t":0,"id":5}.
    /// </summary>
    public static string IconOf(long index) => new JsonObject { ["t"] = 0, ["id"] = index }.ToJsonString();

    /// <summary>
    /// Icon and Perks are parsed, so that they are nested as JSON and not sent as quoted text. Both
    /// must hold valid JSON by then: the empty default of Icon would make Parse throw.
    /// </summary>
    public JsonObject ToJson(ClanRules rules) => new()
    {
        ["id"] = Id.AsText(),
        ["title"] = Title,
        ["description"] = Description,
        ["amount_users"] = MemberCount,
        ["max_users"] = rules.Capacity,
        ["max_requests"] = rules.MaxApplicants,
        ["is_public"] = IsPublic,
        ["score"] = Score,
        ["place"] = Place,
        ["old_place"] = OldPlace,
        ["local_place"] = LocalPlace,
        ["created"] = Created,
        ["join_requirement"] = JoinRequirement,
        ["country"] = Country,
        ["tag"] = Tag,
        ["is_deleted"] = IsDeleted ? 1 : 0,
        ["icon"] = JsonNode.Parse(Icon),
        ["perks"] = JsonNode.Parse(Perks),
    };
}
