/*
 * Stands in for a real game towards the clans, keeping its state in memory and talking to the game
 * server through `server`. Profile, score, spheres, badges and subscription live in `Player`, and
 * the properties of those names read and write it, so a change reaches the server only when
 * `Publish` sends that object. Crystals, gold and resource stock stay local. Rewards, purchases
 * and analytics calls are appended to lists that can be inspected afterwards. `BuysSubscription`,
 * `BlockedPerk` and `FullResource` make the matching calls refuse, to play through the failing
 * cases.
 */
using Tarrowind.GameCore.Adapters.Perks;
using Tarrowind.GameCore.Adapters.Resources;
using Tarrowind.GameCore.Backend.Players;
using Tarrowind.GameServer;
using Tarrowind.Utils;

namespace Tarrowind.SampleClans;

/// <summary>A game that has perks, resources, battle prizes and a subscription, and records what the clans do to it.</summary>
/// <param name="server">The game server, which stores the player.</param>
/// <param name="now">Unix time.</param>
public sealed class SampleGame(ServerConnection server, Func<long> now) : PlayersManager, IGameAdapter, IAnalyticsAdapter
{
    /// <summary>
    /// The same for all resources. The initial stock of 20 covers two such amounts.
    /// </summary>
    public const double RequestAmount = 10;

    /// <summary>
    /// The ids 0 to 2 double as indexes into `Stock`, so a resource added here needs an entry there
    /// too.
    /// </summary>
    public static readonly IReadOnlyList<GameResource> Resources =
    [
        new(1, 0, Sprites.Icons.Swords, Texts.ClansResBoosterDamage.Text),
        new(1, 1, Sprites.Icons.Bolt, Texts.ClansResBoosterSpeed.Text),
        new(1, 2, Sprites.Icons.Hammer, Texts.ClansResBoosterProduction.Text),
    ];

    /// <summary>
    /// The clock is read once, at construction, for the registration date. Assigning another player
    /// swaps everything that is forwarded to it, but leaves crystals, gold, stock and the recorded
    /// lists as they are.
    /// </summary>
    public LocalPlayer Player { get; set; } = new() { RegisterDate = now() };

    public double Crystals { get; set; } = 1000;

    public double Gold { get; private set; }

    /// <summary>Amounts owned, by resource id.</summary>
    public double[] Stock { get; } = [20, 20, 20];

    /// <summary>Whether the player goes through with buying a subscription when one is offered.</summary>
    public bool BuysSubscription { get; set; } = true;

    /// <summary>The id of a perk that the player has not unlocked.</summary>
    public long? BlockedPerk { get; set; }

    /// <summary>The id of a resource of which no more can be stored.</summary>
    public long? FullResource { get; set; }

    /// <summary>
    /// One entry per call of `SpendHardCurrency`, in order and without the amount. Buying a
    /// subscription adds none.
    /// </summary>
    public List<PlaceOfSpendResources> Purchases { get; } = [];

    /// <summary>The prizes won, as kind and rank: "clan 2", "top 1".</summary>
    public List<string> Prizes { get; } = [];

    /// <summary>The names of all reported analytics events and user attributes.</summary>
    public List<string> Reported { get; } = [];

    /// <summary>
    /// Setting this changes only the local player; others see the new score after `Publish`.
    /// </summary>
    public double Score
    {
        get => Player.Score;
        set => Player.Score = value;
    }

    public long Spheres
    {
        get => Player.Spheres;
        set => Player.Spheres = value;
    }

    public string? SubscriptionId
    {
        get => Player.SubscriptionId;
        set => Player.SubscriptionId = value;
    }

    public ActiveBadge? ActiveBadge
    {
        get => Player.ActiveBadge;
        set => Player.ActiveBadge = value;
    }

    /// <summary>
    /// The setter builds a new collection from the value and stores null as an empty one.
    /// </summary>
    public IEnumerable<PlayerBadge>? UnlockedBadges
    {
        get => Player.UnlockedBadges;
        set => Player.UnlockedBadges = [.. value ?? []];
    }

    public string PlayerId => Player.Id;

    public string? PlayerKey => Player.PrivateKey;

    public string? Nickname => Player.Nick;

    public string? Icon => Player.Icon;

    public string? Country => Player.Country;

    public string? ClanJoinToken => Player.ClanJoinToken;

    public long League => Player.League;

    public long StartGameDate => Player.RegisterDate;

    public double WeeklyScore => Player.WeeklyScore;

    public long WeeklySpheres => Player.WeeklySpheres;

    /// <summary>
    /// Derived from the id, so setting `SubscriptionId` to null ends the subscription.
    /// </summary>
    public bool HasSubscription => SubscriptionId != null;

    public string CurrencyAmount => AmountToPrettyString(Crystals);

    public double CoinsPerSecond => 2;

    public string? ConfigVersion => "sample";

    public IBadgeConfig? PlayerBadgesConfig => null;

    public IBadgeConfig? ClanBadgesConfig => null;

    /// <summary>Gets the player an id and a key from the server.</summary>
    public Task<Reply<LocalPlayer>> CreatePlayer() => server.CreatePlayer(Player);

    /// <summary>Sends the player's current data to the game server, where others see it.</summary>
    public async Task<Reply<Null>> Publish() =>
        (await server.UpdatePlayer(Player, null, null)).Select(static _ => Null.Value);

    public Task<Reply<Null>> RegisterPlayer(string nickname, string icon, string country) =>
        UpdatePlayer(nickname, icon, country);

    /// <summary>
    /// Changes the player first, because `Publish` sends the whole `Player` object, and puts the
    /// three old values back if the server's reply is a failure. The caller gets that reply either
    /// way.
    /// </summary>
    public async Task<Reply<Null>> UpdatePlayer(string nickname, string icon, string country)
    {
        var before = (Player.Nick, Player.Icon, Player.Country);
        Player.Nick = nickname;
        Player.Icon = icon;
        Player.Country = country;
        var reply = await Publish();
        if (!reply.Succeeded)
        {
            Player.Nick = before.Nick;
            Player.Icon = before.Icon;
            Player.Country = before.Country;
        }
        return reply;
    }

    /// <summary>
    /// The token applies locally at once. Publishing runs on unawaited, so the caller doesn't learn
    /// its outcome.
    /// </summary>
    public void UpdateClanJoinToken(string token)
    {
        Player.ClanJoinToken = token;
        Publish().Forget();
    }

    public void UpdateWeeklyScores() => Player.UpdateWeeklyScore(now());

    public void ResetSpheres() => Spheres = 0;

    /// <summary>
    /// Perk ids are the positions in the array, 0 to 2, and `BlockedPerk` is compared with them.
    /// Reordering the names therefore changes which perk is blocked.
    /// </summary>
    public IReadOnlyCollection<PerkData> CreatePerksList() =>
    [
        .. new[] { Texts.ClansPerkArchers, Texts.ClansPerkWall, Texts.ClansPerkGold }
            .Select(static (name, id) => new PerkData(id, new PerkLevels(), name.Text, null, Texts.ClansPerkBlocked.Text)),
    ];

    /// <summary>
    /// With `BlockedPerk` null the comparison holds for any id, so no perk is blocked.
    /// </summary>
    public bool IsAvailablePerk(long perkId) => perkId != BlockedPerk;

    public IReadOnlyDictionary<string, object> GetPerkIconData(long perkId) => new Dictionary<string, object>();

    public void GiveClanBattleReward(int battlePosition) => Prizes.Add($"clan {battlePosition}");

    public void GiveClanTopReward(int topPosition) => Prizes.Add($"top {topPosition}");

    public void LeagueTakeReward(int playerLeague) => Prizes.Add($"league {playerLeague}");

    public JSONNode GenerateAdditionalScoreData() => JSONNode.Object();

    public JSONNode GenerateAdditionalDataForCreateClan() => JSONNode.Object();

    public IReadOnlyList<GameResource> CreateResourceList() => Resources;

    /// <summary>
    /// Gives at most two icons: a `maxRequired` of 1 yields only the bow, and 0 yields none.
    /// </summary>
    public Task<Reply<ResourceDependInfo>> GetInGameResourceDependInfo(int resType, long resId, int maxRequired) =>
        Task.FromResult<Reply<ResourceDependInfo>>(
            new ResourceDependInfo(null, [.. new[] { Sprites.Icons.Bow, Sprites.Icons.Knives }.Take(maxRequired)]));

    public bool IsAvailableResource(GameResource resource) => IsAvailableResource(resource.type, resource.id);

    /// <summary>
    /// Type and id must both match: type 1 with id 2 is available, type 2 with id 0 is not.
    /// </summary>
    public bool IsAvailableResource(int resourceType, long resourceId) =>
        Resources.Any(resource => resource.type == resourceType && resource.id == resourceId);

    public double GetCurrentAmountOfResources(GameResource resource) => Stock[resource.id];

    public double GetRequestingAmountOfResources(GameResource resource) => RequestAmount;

    /// <summary>
    /// Availability is tested first, so that an unknown id is refused before it can index `Stock`.
    /// </summary>
    public bool CanSpendResource(int resourceType, long resourceId, double amount) =>
        IsAvailableResource(resourceType, resourceId) && Stock[resourceId] >= amount;

    public bool AddResource(int resourceType, long resourceId, double value)
    {
        // `&&` binds tighter than `||`: a full resource refuses only positive values, so it can
        // still be spent.
        if (!IsAvailableResource(resourceType, resourceId) || value > 0 && resourceId == FullResource)
            return false;
        Stock[resourceId] += value;
        return true;
    }

    /// <summary>
    /// Spends all or nothing, by adding the negative amount once the check has passed. From a stock
    /// of 20, spending 10 works twice, leaving 10 and then 0; a third attempt returns false and
    /// changes nothing.
    /// </summary>
    public bool SpendResource(int resourceType, long resourceId, double amount) =>
        CanSpendResource(resourceType, resourceId, amount) && AddResource(resourceType, resourceId, -amount);

    /// <summary>
    /// Only compares, and reserves nothing; a balance equal to the amount is enough. The deduction
    /// happens in `SpendHardCurrency`, which doesn't check the balance itself.
    /// </summary>
    public Task<Reply<Null>> PrepareForSpendHardCurrency(PDouble amount) =>
        Task.FromResult<Reply<Null>>(Crystals >= amount.Value ? Null.Value : Failure.Unknown);

    public void AddHardCurrency(PDouble amount) => Crystals += amount.Value;

    public void SpendHardCurrency(PDouble amount, PlaceOfSpendResources place)
    {
        Crystals -= amount.Value;
        Purchases.Add(place);
    }

    public bool AddSoftCurrency(PDouble amount)
    {
        Gold += amount.Value;
        return true;
    }

    /// <summary>
    /// A refusal returns a failure and leaves `SubscriptionId` as it was.
    /// </summary>
    public Task<Reply<Null>> PurchaseSubscription()
    {
        if (BuysSubscription)
            SubscriptionId = "sample";
        return Task.FromResult<Reply<Null>>(BuysSubscription ? Null.Value : Failure.Unknown);
    }

    public string AmountToPrettyString(double amount) => AmountUtils.ToPrettyString(amount);

    /// <summary>
    /// Keeps just the name, here and in the attribute methods below; data and values are dropped,
    /// and repeated names are listed again.
    /// </summary>
    void IAnalyticsAdapter.PostEvent(
        string eventName, IReadOnlyDictionary<string, object?>? data, AdditionalProps additionalProps) =>
        Reported.Add(eventName);

    void IAnalyticsAdapter.AddUserProfileCounter(string attributeKey, double delta) => Reported.Add(attributeKey);

    void IAnalyticsAdapter.AddStringToUserProfile(string key, string? value) => Reported.Add(key);

    void IAnalyticsAdapter.AddBoolToUserProfile(string key, bool value) => Reported.Add(key);

    protected override ServerPlayer CreateInstance() => new();

    /// <summary>Level n costs n points, as it does on the server.</summary>
    private sealed class PerkLevels : IClanPerkLevelDataProvider
    {
        public double GetLevelUpPrice(int targetLevel) => targetLevel;

        /// <summary>
        /// Sum of the prices of levels 1 to n: level 3 needs 1 + 2 + 3 = 3 * 4 / 2 = 6 points. It
        /// has to change along with `GetLevelUpPrice`.
        /// </summary>
        public long GetTotalPointsToLevel(int targetLevel) => targetLevel * (targetLevel + 1) / 2;

        public string GetLevelBonus(int level) => $"+{level * 5}%";
    }
}
