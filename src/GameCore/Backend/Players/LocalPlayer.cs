namespace Tarrowind.GameCore.Backend.Players;

/// <summary>
/// The player of this machine, as the servers know them. Games may derive from it to save fields of their own: override
/// <see cref="ToJson"/>, and read them in the constructor.
/// </summary>
public class LocalPlayer : IPlayer
{
    private const int DaysInWeek = DateUtils.DaysInWeek;

    private readonly Day[] days = new Day[DaysInWeek];
    private PDouble score;
    private PLong spheres, league, registerDate;
    private PInt leaguePlace;

    /// <summary>When the first and the last of <see cref="days"/> began; -1 before there are any.</summary>
    private PLong firstDayTimestamp = -1, lastDayTimestamp = -1;

    /// <summary>Index of the last day in <see cref="days"/>.</summary>
    private int daysCount;

    public LocalPlayer() { }

    /// <summary>Reads what <see cref="ToJson"/> has written.</summary>
    public LocalPlayer(JSONNode node)
    {
        Id = Text("lp_pid");
        Nick = Text("lp_nick");
        Country = Text("lp_country") is var country && country == "tw" ? "cn" : country;
        Icon = Text("lp_icon");
        PrivateKey = Text("lp_privk");
        score = Double(node["lp_score"]);
        spheres = Long(node["lp_spheres"]);
        league = Long(node["lp_league"]);
        leaguePlace = PInt.TryParse(Text("lp_league_place"), out var place) ? place : 0;
        registerDate = Long(node["lp_register"]);
        Token = node["lp_token"].GetStringOrDefault(null);
        ClanJoinToken = node["lp_clan_join_token"].GetStringOrDefault(null);
        ActiveBadge = new ActiveBadge(node["lp_active_badge"]);
        var badges = node["lp_badge_list"];
        UnlockedBadges.AddRange(badges.Names.Select(id => new PlayerBadge(id, badges[id])));
        Networks.AddRange(node["lp_networks"].Select(static network => new SocialNetworkData(network)));

        if (!node.Has("lp_first_day_ts"))
            return;
        firstDayTimestamp = Long(node["lp_first_day_ts"]);
        lastDayTimestamp = Long(node["lp_last_day_ts"]);
        daysCount = Math.Clamp(DateUtils.GetDaysCount(firstDayTimestamp, lastDayTimestamp), 0, DaysInWeek - 1);
        for (var i = 0; i < DaysInWeek; i++)
            days[i] = new Day(Double(node["lp_days_score"][i]), Long(node["lp_days_spheres"][i]));

        string Text(string key) => node[key].TextOr("");

        static PDouble Double(JSONNode text) => PDouble.TryParse(text.Text, out var number) ? number : 0;

        static PLong Long(JSONNode text) => PLong.TryParse(text.Text, out var number) ? number : 0;
    }

    /// <summary>Assigned by the game server; empty until then.</summary>
    public string Id { get; set; } = "";

    /// <summary>Signs the player's requests to servers. Never log or show it.</summary>
    public string PrivateKey { get; set; } = "";

    public string Nick { get; set; } = "";

    /// <summary>Two letters.</summary>
    public string Country { get; set; } = "";

    /// <summary>The player's picture as JSON, in the clans' format.</summary>
    public string Icon { get; set; } = "";

    /// <summary>This machine's token for push notifications.</summary>
    public string? Token { get; set; }

    public string? ClanJoinToken { get; set; }

    public string? SubscriptionId { get; set; }

    public bool HasSubscription => !string.IsNullOrEmpty(SubscriptionId);

    public double HardCurrency { get; set; }

    public double Score
    {
        get => score;
        set => score = value;
    }

    public long Spheres
    {
        get => spheres;
        set => spheres = value;
    }

    public long League
    {
        get => league;
        set => league = value;
    }

    public int LeaguePlace
    {
        get => leaguePlace;
        set => leaguePlace = value;
    }

    /// <summary>Unix time.</summary>
    public long RegisterDate
    {
        get => registerDate;
        set => registerDate = value;
    }

    public ActiveBadge? ActiveBadge { get; set; }

    public List<PlayerBadge> UnlockedBadges { get; set; } = [];

    IEnumerable<PlayerBadge> IPlayer.UnlockedBadges => UnlockedBadges;

    /// <summary>The player's accounts on social networks.</summary>
    public List<SocialNetworkData> Networks { get; } = [];

    /// <summary>Score gained since the end of the oldest day on record, at most six days ago.</summary>
    public double WeeklyScore => days[daysCount].Score - days[0].Score;

    public long WeeklySpheres => days[daysCount].Spheres - days[0].Spheres;

    /// <summary>Records today's totals. Days without play repeat the totals of the day before.</summary>
    /// <param name="now">Unix time.</param>
    public void UpdateWeeklyScore(long now)
    {
        var today = DateUtils.GetDayStartTimestamp(now);
        var passed = Math.Max(0, DateUtils.GetDaysCount(lastDayTimestamp, today));
        if (firstDayTimestamp < 0 || passed >= DaysInWeek)
        {
            daysCount = 0;
            Array.Clear(days);
        }
        else
        {
            if (daysCount + passed - (DaysInWeek - 1) is > 0 and var tooOld)
            {
                Array.Copy(days, tooOld, days, 0, DaysInWeek - tooOld);
                daysCount -= tooOld;
            }

            Array.Fill(days, days[daysCount], daysCount + 1, passed);
            daysCount += passed;
        }

        days[daysCount] = new Day(score, spheres);
        // Recalculated at every update, as the clock may have been ahead at an earlier one.
        firstDayTimestamp = DateUtils.AddDays(today, -daysCount);
        lastDayTimestamp = today;
    }

    /// <summary>Resets the spheres, including the weekly ones.</summary>
    public void ResetSpheres()
    {
        spheres = 0;
        for (var i = 0; i < DaysInWeek; i++)
            days[i] = days[i] with { Spheres = 0 };
    }

    /// <summary>Reads the identity from the reply to a registration. An id without its private key is ignored.</summary>
    /// <returns>This player.</returns>
    public LocalPlayer ParseServerData(JSONNode response)
    {
        PrivateKey = response["privk"].TextOr("");
        Id = PrivateKey.Length > 0 ? response["player_id"].TextOr("") : "";
        return this;
    }

    public virtual JSONNode ToJson()
    {
        var node = JSONNode.Object();
        node["lp_pid"] = Id;
        node["lp_score"] = score.ToString();
        node["lp_spheres"] = spheres.ToString();
        node["lp_nick"] = Nick;
        node["lp_country"] = Country;
        node["lp_icon"] = Icon;
        node["lp_privk"] = PrivateKey;
        node["lp_league"] = league.ToString();
        node["lp_league_place"] = leaguePlace.ToString();
        node["lp_register"] = registerDate.ToString();
        if (!string.IsNullOrEmpty(Token))
            node["lp_token"] = Token;
        if (!string.IsNullOrEmpty(ClanJoinToken))
            node["lp_clan_join_token"] = ClanJoinToken;
        if (ActiveBadge != null)
            node["lp_active_badge"] = ActiveBadge.ToJson();
        node["lp_badge_list"] = JSONNode.Object();
        foreach (var badge in UnlockedBadges)
            node["lp_badge_list"][badge.Id] = badge.ToJson();
        node["lp_networks"] = JSONNode.Array(Networks.Select(static network => network.ToJson()));
        node["lp_first_day_ts"] = firstDayTimestamp.ToString();
        node["lp_last_day_ts"] = lastDayTimestamp.ToString();
        node["lp_days_score"] = JSONNode.Array(days.Select(static day => (JSONNode)day.Score.ToString()));
        node["lp_days_spheres"] = JSONNode.Array(days.Select(static day => (JSONNode)day.Spheres.ToString()));
        return node;
    }

    /// <summary>The totals at the end of a day.</summary>
    private readonly record struct Day(PDouble Score, PLong Spheres);
}
