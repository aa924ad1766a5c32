namespace Tarrowind.Clans.Model;

/// <summary>
/// What is known about one clan. Shared by reference and updated in place. Its users are missing until the clan itself is loaded.
/// </summary>
public sealed class Clan(string clanId = "", long topPlace = 0)
{
    /// <summary>Seconds for which a loaded clan counts as fresh.</summary>
    public const long ValidTime = 120;

    private readonly List<ClanUser> users = [];
    private readonly Freshness freshness = new(ValidTime);

    public Clan(JSONNode data) : this() => FromJson(data);

    public event Block? OnUpdated;

    public event Block? OnJoinRequestsCountChanged;

    public string Id { get; private set; } = clanId;

    public string Title { get; private set; } = "";

    public string Description { get; private set; } = "";

    /// <summary>Code that players share to invite others.</summary>
    public string Tag { get; private set; } = "";

    public string Country { get; private set; } = "";

    public Icon Icon { get; private set; } = PredefinedIcon.DefaultIcon;

    public bool IsDeleted { get; private set; }

    /// <summary>Anybody may join without being accepted.</summary>
    public bool IsPublic { get; private set; }

    /// <summary>Number of members, without applicants.</summary>
    public int Amount { get; private set; }

    public int Capacity { get; private set; }

    /// <summary>Maximum number of applicants at a time. Unlimited if the server doesn't say.</summary>
    public int MaxJoinRequests { get; private set; } = int.MaxValue;

    public double Score { get; private set; }

    /// <summary>Minimum score for players who want to join.</summary>
    public double JoinRequirement { get; private set; }

    /// <summary>Score in the ranking of a period, if this record came from one.</summary>
    public double TimeTopScore { get; private set; }

    public long TimeTopPlace { get; private set; } = topPlace;

    /// <summary>Rank among all clans. Like the other ranks, 0 if the server gave none.</summary>
    public long WorldPlace { get; private set; }

    public long OldPlace { get; private set; }

    public long LocalPlace { get; private set; }

    public long CreateUtcDate { get; private set; }

    /// <summary>Members and applicants, best score first.</summary>
    public IReadOnlyList<ClanUser> Users => users;

    public IReadOnlyList<GamePerk> Perks { get; private set; } = [];

    /// <summary>The badges that the clan has earned.</summary>
    public IReadOnlyList<ClanBadge> Badges { get; private set; } = [];

    public int JoinRequests
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            OnJoinRequestsCountChanged.SafeInvoke();
        }
    }

    /// <summary>Missing fields keep their values, except for the icon and <see cref="IsDeleted"/>, which are reset.</summary>
    public void FromJson(JSONNode data, JSONNode? badgesData = null)
    {
        Id = data["id"].TextOr(Id);
        Title = data["title"].TextOr(Title);
        Description = data["description"].TextOr(Description);
        Amount = data["amount_users"].GetIntOrDefault(Amount);
        Capacity = data["max_users"].GetIntOrDefault(Capacity);
        MaxJoinRequests = data["max_requests"].GetIntOrDefault(MaxJoinRequests);
        IsPublic = data["is_public"].GetBoolOrDefault(IsPublic);
        Score = data["score"].GetDoubleOrDefault(Score);
        WorldPlace = data["place"].GetLongOrDefault(WorldPlace);
        OldPlace = data["old_place"].GetLongOrDefault(OldPlace);
        LocalPlace = data["local_place"].GetLongOrDefault(LocalPlace);
        CreateUtcDate = data["created"].GetLongOrDefault(CreateUtcDate);
        JoinRequirement = data["join_requirement"].GetDoubleOrDefault(JoinRequirement);
        Country = data["country"].TextOr(Country);
        Tag = data["tag"].TextOr(Tag);
        IsDeleted = data["is_deleted"].AsInt() != 0;
        Icon = Icon.Build(data["icon"]);
        if (!data["clan_members"].IsAbsent())
            ReadUsers(data["clan_members"]);
        if (!data["perks"].IsAbsent())
            Perks = GamePerk.ListOf(data["perks"]);
        if (!badgesData.IsAbsent())
        {
            Badges = [.. badgesData.Select(static badge => new ClanBadge(badge["badge_id"].TextOr(""), badge["level"].AsInt()))
                .Where(static badge => badge.Level != 0)];
        }

        OnUpdated.SafeInvoke();
    }

    public void FromTopJson(JSONNode data)
    {
        Id = data["clan_id"].TextOr(Id);
        TimeTopScore = data["score"].GetDoubleOrDefault(TimeTopScore);
        TimeTopPlace = data["place"].GetLongOrDefault(TimeTopPlace);
    }

    /// <summary>Marks the clan as loaded at this trusted time.</summary>
    public void Apply(long currentTime) => freshness.Renew(currentTime);

    public bool IsValid(long currentTime) => freshness.IsValid(currentTime);

    /// <param name="playerId">The member who reported this score.</param>
    public void UpdateScore(UpdateScoreAnswer? answer, string playerId, double score)
    {
        var member = GetUser(playerId);
        if (answer is not { scoreUpdated: true } || (answer.clanScore, score) == (Score, member?.Score))
            return;
        Score = answer.clanScore;
        member?.Score = score;
        users.Sort(ClanUser.SortByScore);
        OnUpdated.SafeInvoke();
    }

    public ClanUser? GetUser(string? userId) => users.Find(user => user.Id == userId);

    /// <returns>Rank in <see cref="Users"/>, from 1; -1 if the player isn't in that list.</returns>
    public int GetUserPlace(string? userId) => users.FindIndex(user => user.Id == userId) is >= 0 and var index ? index + 1 : -1;

    public ClanRole GetUserClanRole(string? userId) => GetUser(userId)?.Role ?? ClanRole.None;

    /// <summary>Replaces any older record of the same player. Ignores users of other clans.</summary>
    public void AddClanUser(ClanUser? user)
    {
        if (user == null || user.ClanId != Id || users.Contains(user))
            return;
        users.RemoveAll(listed => listed.Id == user.Id);
        users.Add(user);
        users.Sort(ClanUser.SortByScore);
        Amount = users.Count(static listed => listed.Role.IsClanMember());
    }

    /// <summary>Doesn't update <see cref="Amount"/>: the next reload does.</summary>
    public void RemoveUser(string playerId)
    {
        if (users.RemoveAll(user => user.Id == playerId) > 0)
            RecalculateJoinRequests();
    }

    public void RecalculateJoinRequests() => JoinRequests = users.Count(static user => !user.Role.IsClanMember());

    /// <summary>Updates the player's record if there is one, rather than replacing it: screens keep references to it.</summary>
    internal ClanUser RefreshUser(string? userId, JSONNode userData)
    {
        var known = GetUser(userId);
        known?.FromJson(userData);
        return known ?? new ClanUser(userData);
    }

    private void ReadUsers(JSONNode members)
    {
        var listed = members.Select(member => RefreshUser(member[ClanUser.IdKey].Text, member)).ToList();
        users.Clear();
        users.AddRange(listed);
        users.Sort(ClanUser.SortByScore);
        RecalculateJoinRequests();
    }
}
