using Tarrowind.GameCore.Adapters.Perks;
using Tarrowind.GameCore.Adapters.Resources;

namespace Tarrowind.GameCore.Adapters;

/// <summary>What the framework and the clans ask of the game: the player's data, currencies, resources and rewards.</summary>
public interface IGameAdapter
{
    /// <summary>The game's own badges, in addition to those that every game has; null for none.</summary>
    IBadgeConfig? PlayerBadgesConfig { get; }

    IBadgeConfig? ClanBadgesConfig { get; }

    /// <summary>Spheres that the player has collected for the clan's perks.</summary>
    long Spheres { get; }

    long WeeklySpheres { get; }

    /// <summary>Changes with each clan that the player joins, so that they can't take spheres from clan to clan.</summary>
    string? ClanJoinToken { get; }

    void UpdateClanJoinToken(string token);

    void ResetSpheres();

    IReadOnlyCollection<PerkData> CreatePerksList();

    bool IsAvailablePerk(long perkId);

    /// <summary>The game's own data for the icon of this perk.</summary>
    IReadOnlyDictionary<string, object> GetPerkIconData(long perkId);

    /// <summary>The badge that others see beside the player's name.</summary>
    ActiveBadge? ActiveBadge { get; set; }

    IEnumerable<PlayerBadge>? UnlockedBadges { get; set; }

    void GiveClanBattleReward(int battlePosition);

    void GiveClanTopReward(int topPosition);

    /// <summary>Creates data to send with scores, and when the player joins a clan.</summary>
    JSONNode GenerateAdditionalScoreData();

    JSONNode GenerateAdditionalDataForCreateClan();

    /// <summary>What members of a clan can ask each other for.</summary>
    IReadOnlyList<GameResource> CreateResourceList();

    /// <param name="resType">The kind of resource, as numbered by the game.</param>
    /// <param name="resId">The resource's id among those of its kind.</param>
    /// <param name="maxRequired">How many pictures there is room for.</param>
    /// <returns>What the resource is needed for.</returns>
    Task<Reply<ResourceDependInfo>> GetInGameResourceDependInfo(int resType, long resId, int maxRequired);

    void LeagueTakeReward(int playerLeague);

    bool IsAvailableResource(GameResource resource);

    bool IsAvailableResource(int resourceType, long resourceId);

    double GetCurrentAmountOfResources(GameResource resource);

    /// <summary>How much the player asks for at a time.</summary>
    double GetRequestingAmountOfResources(GameResource resource);

    bool CanSpendResource(int resourceType, long resourceId, double amount);

    /// <summary>Adds what clan mates gave. Returns false if the player can't have it.</summary>
    bool AddResource(int resourceType, long resourceId, double value);

    bool SpendResource(int resourceType, long resourceId, double amount);

    string PlayerId { get; }

    /// <summary>The player's picture, in the clans' JSON format.</summary>
    string? Icon { get; }

    string? Nickname { get; }

    /// <summary>A two-letter code.</summary>
    string? Country { get; }

    string? ConfigVersion { get; }

    /// <summary>Signs the player's requests to servers. Never log or show it.</summary>
    string? PlayerKey { get; }

    /// <summary>The player's hard currency, formatted for display.</summary>
    string CurrencyAmount { get; }

    long League { get; }

    /// <summary>When the player started to play, in Unix time; 0 if unknown.</summary>
    long StartGameDate { get; }

    double Score { get; }

    double WeeklyScore { get; }

    /// <summary>Soft currency that the player earns. The reward for a gift to a clan mate depends on it.</summary>
    double CoinsPerSecond { get; }

    bool HasSubscription { get; }

    string? SubscriptionId { get; }

    Task<Reply<Null>> RegisterPlayer(string nickname, string icon, string country);

    Task<Reply<Null>> UpdatePlayer(string nickname, string icon, string country);

    /// <summary>Brings the weekly scores up to date: days older than a week no longer count.</summary>
    void UpdateWeeklyScores();

    /// <summary>
    /// Checks whether the player can pay this much. Call <see cref="SpendHardCurrency"/> once they have what they pay for.
    /// </summary>
    Task<Reply<Null>> PrepareForSpendHardCurrency(PDouble amount);

    void AddHardCurrency(PDouble amount);

    void SpendHardCurrency(PDouble amount, PlaceOfSpendResources place);

    bool AddSoftCurrency(PDouble amount);

    Task<Reply<Null>> PurchaseSubscription();

    string AmountToPrettyString(double amount);
}

/// <summary>What the player paid for.</summary>
public enum PlaceOfSpendResources
{
    Default = 0,
    UpdatePlayer = 1,
    CreateClan = 2,
    UpdateClan = 3,
    BuyGlobalMessages = 4,
    BuySticker = 5,
    BuyPlayerBadge = 6,
    PerksReset = 7,
}
