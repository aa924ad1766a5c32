namespace Tarrowind.LocalServer.Clans;

/// <summary>The limits of the clans server. Intervals are in seconds.</summary>
public sealed record ClanRules
{
    public int Capacity { get; init; } = 30;
    public int MaxApplicants { get; init; } = 50;
    public int KicksPerDay { get; init; } = 10;
    public int MessageLength { get; init; } = 300;
    public long GlobalMessageInterval { get; init; } = 30;

    public int SpheresPerPoint { get; init; } = 100;
    public int MaxPerkLevel { get; init; } = 5;

    public long RequestInterval { get; init; } = 4 * UnixTime.Hour;
    public long RequestLifetime { get; init; } = UnixTime.Day;
    public int GiftsPerDonor { get; init; } = 5;

    /// <summary>The share of a request that one donor can give in all.</summary>
    public double DonorShare { get; init; } = 1;

    public int MinBattleMembers { get; init; } = 3;
    public int PersonalPrizes { get; init; } = 3;

    /// <summary>Reads the limits that clients use too from the clients' own file, so that the two can't drift apart.</summary>
    internal static ClanRules Read(string configFolder)
    {
        var file = JsonNode.Parse(File.ReadAllText(Path.Combine(configFolder, "clans_params.json")));
        var usual = new ClanRules();
        var warehouse = file?["warehouse"];
        return new ClanRules
        {
            GlobalMessageInterval = (long?)file?["global_chat"]?["send_message_interval"] ?? usual.GlobalMessageInterval,
            RequestInterval = (long?)warehouse?["block_request_interval"] ?? usual.RequestInterval,
            GiftsPerDonor = Math.Max(1, (int?)warehouse?["resource_donation_max_count"] ?? usual.GiftsPerDonor),
            DonorShare = (double?)warehouse?["resource_request_common_multiplier"] ?? usual.DonorShare,
            PersonalPrizes = (int?)file?["events"]?["battle"]?["pers_prizes_count"] ?? usual.PersonalPrizes,
        };
    }

    /// <summary>The end of an interval that begins now: a little early, since the client uses its own clock.</summary>
    internal static long EndOf(long interval, long now) => now + interval - 5;

    /// <summary>
    /// Whether an interval is still running. An end further off than the whole interval was set by a wrong clock, and is ignored.
    /// </summary>
    internal static bool IsRunning(long interval, long end, long now) => now < end && end <= now + interval;
}
