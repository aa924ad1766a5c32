namespace Tarrowind.Clans.ResourceShare;

/// <summary>All times are in seconds.</summary>
public sealed class WarehouseConfig(JSONNode json)
{
    /// <summary>Minimum time between two requests by the player.</summary>
    public readonly long blockRequestInterval = json["block_request_interval"].AsLong();

    /// <summary>The share of a request that one donor can give in total.</summary>
    public readonly double resourceRequestCommonMultiplier = json["resource_request_common_multiplier"].AsDouble();

    /// <summary>Reward for a donation, in seconds of the donor's income.</summary>
    public readonly double resourceRequestRewardCPSMultiplier = json["resource_request_reward_cps_multiplier"].AsDouble();

    /// <summary>Maximum number of donations by one player to one request.</summary>
    public readonly int resourceDonationMaxCount = Math.Max(json["resource_donation_max_count"].AsInt(), 1);

    public readonly long donateInfoLifeTime = json["max_donate_info_life_time"].AsLong();

    /// <summary>Donations are shown as new up to this age.</summary>
    public readonly long incomeDonationOldTime = json["income_donation_old_time"].AsLong();

    /// <summary>Donations not taken within this time are lost; 0 keeps them forever.</summary>
    public readonly long incomeDonationForgetTime = json["income_donation_forget_time"].AsLong();

    public readonly long invalidateInterval = json["invalidate_interval"].AsLong();
}

/// <summary>
/// How many times the player has donated to a request, and when last. After a refusal by the server, the count is the maximum.
/// </summary>
public sealed record OutcomingDonation(string requestId, int Count = 0, long RequestTime = 0);

/// <summary>The donations that the player has received and made.</summary>
public sealed class WarehouseState(WarehouseConfig config, Func<long> now)
{
    public WarehouseConfig Config => config;

    /// <summary>No new request before this trusted time.</summary>
    public long RequestBlockingTime { get; internal set; }

    public bool IsNeedValidation => now() > InvalidateTime;

    /// <summary>Fetched from the server and not yet taken into the game.</summary>
    public IReadOnlyList<IncomingDonation> IncomingDonations => Held;

    public bool HasIncomingDonations => Held.Count > 0;

    internal long InvalidateTime { get; set; }

    internal List<IncomingDonation> Held { get; } = [];

    /// <summary>
    /// Donations requested from the server, which hasn't answered yet. It may count them as collected, and not list them again.
    /// </summary>
    internal List<IncomingDonation> Grabbing { get; } = [];

    internal Dictionary<string, OutcomingDonation> Given { get; } = [];

    internal void ForgetOldDonations()
    {
        if (config.incomeDonationForgetTime <= 0)
            return;
        for (var i = Held.Count - 1; i >= 0; i--)
            if (now() - Held[i].grabTime > config.incomeDonationForgetTime)
                Held.RemoveAt(i);
    }

    internal JSONNode ToJson()
    {
        var json = JSONNode.Of(
            ("rqst_blck_tm", RequestBlockingTime),
            ("out_dnts", JSONNode.Array(Given.Values.Select(static given =>
                JSONNode.Of(("req_id", given.requestId), ("count", given.Count), ("request_time", given.RequestTime))))),
            ("in_dnts", JSONNode.Array(Held.Select(static donation => donation.ToJson()))));
        if (Grabbing.Count > 0)
            json["grb_dnts"] = JSONNode.Array(Grabbing.Select(static donation => donation.ToJson()));
        return json;
    }

    internal void FromJson(JSONNode json)
    {
        RequestBlockingTime = json["rqst_blck_tm"].AsLong();
        foreach (var node in json["out_dnts"])
        {
            var given = new OutcomingDonation(node["req_id"].TextOr(""), node["count"].AsInt(), node["request_time"].AsLong());
            if (given.RequestTime + config.donateInfoLifeTime >= now())
                Given[given.requestId] = given;
        }

        Held.AddRange(json["in_dnts"].Select(IncomingDonation.FromJson));
        Grabbing.AddRange(json["grb_dnts"].Select(IncomingDonation.FromJson));
        ForgetOldDonations();
    }
}
