/*
 * Answers the framework's questions about the player by passing them to two managers:
 * GamePlayersManager for identity, profile and scores, ShoppingManager for currencies and the
 * subscription. It keeps no copy of the player and reads playersManager.Player at each call,
 * because that object is replaced when the server knows the player by another identity. Changes
 * that others should see end in an update to the game server, which some methods await and others
 * leave to run in the background.
 */
using Tarrowind.GameCore.Adapters.Perks;
using Tarrowind.GameCore.Adapters.Resources;

namespace Tarrowind.Bulwarth.Core;

/// <summary>The game as the framework and the clans see it. It has no perks, resources or rewards of its own for clans.</summary>
public sealed class GameController(
    GameConfiguration gameConfiguration, GamePlayersManager playersManager, ShoppingManager shoppingManager) : IGameAdapter
{
    public IBadgeConfig? PlayerBadgesConfig => null;

    public IBadgeConfig? ClanBadgesConfig => null;

    public long Spheres => playersManager.Player.Spheres;

    public long WeeklySpheres => playersManager.Player.WeeklySpheres;

    public string? ClanJoinToken => playersManager.Player.ClanJoinToken;

    public ActiveBadge? ActiveBadge
    {
        get => playersManager.Player.ActiveBadge;
        set
        {
            playersManager.Player.ActiveBadge = value;
            // Nothing is sent while the player isn't validated or the clock isn't valid; the badge
            // then stays in the local record.
            playersManager.Publish();
        }
    }

    /// <summary>Part of the player's record, and so saved and shown to others.</summary>
    public IEnumerable<PlayerBadge>? UnlockedBadges
    {
        get => playersManager.Player.UnlockedBadges;
        // Null becomes an empty collection. Unlike the setter of ActiveBadge, this one sends
        // nothing itself.
        set => playersManager.Player.UnlockedBadges = [.. value ?? []];
    }

    /// <summary>
    /// Can be empty even after a successful validation, since the game also starts when no server
    /// could give the player an identity.
    /// </summary>
    public string PlayerId => playersManager.Player.Id;

    public string? Icon => playersManager.Player.Icon;

    public string? Nickname => playersManager.Player.Nick;

    public string? Country => playersManager.Player.Country;

    public string? ConfigVersion => gameConfiguration.version;

    public string? PlayerKey => playersManager.Player.PrivateKey;

    public string CurrencyAmount => AmountToPrettyString(shoppingManager.State.Crystals);

    public long League => playersManager.Player.League;

    public long StartGameDate => playersManager.Player.RegisterDate;

    /// <summary>
    /// Taken from the battles at each call, whereas the score in Player is only as new as the last
    /// refresh before a request to the server.
    /// </summary>
    public double Score => playersManager.Score;

    public double WeeklyScore => playersManager.Player.WeeklyScore;

    public double CoinsPerSecond => 0;

    public bool HasSubscription => SubscriptionId != null;

    public string? SubscriptionId => shoppingManager.SubscriptionId;

    /// <summary>Identifies or registers the player. Call before the framework gets this adapter.</summary>
    public Task<Reply<Null>> ValidateLocalPlayer() => playersManager.ValidatePlayer();

    public void UpdateClanJoinToken(string token) => playersManager.UpdateClanJoinToken(token);

    public void ResetSpheres() { }

    public IReadOnlyCollection<PerkData> CreatePerksList() => [];

    public bool IsAvailablePerk(long perkId) => false;

    public IReadOnlyDictionary<string, object> GetPerkIconData(long perkId) => new Dictionary<string, object>();

    public void GiveClanBattleReward(int battlePosition) { }

    public void GiveClanTopReward(int topPosition) { }

    public JSONNode GenerateAdditionalScoreData() => JSONNode.Object();

    public JSONNode GenerateAdditionalDataForCreateClan() => JSONNode.Object();

    public IReadOnlyList<GameResource> CreateResourceList() => [];

    public Task<Reply<ResourceDependInfo>> GetInGameResourceDependInfo(int resType, long resId, int maxRequired) =>
        Task.FromResult<Reply<ResourceDependInfo>>(Failure.Unknown);

    public void LeagueTakeReward(int playerLeague) { }

    public bool IsAvailableResource(GameResource resource) => false;

    public bool IsAvailableResource(int resourceType, long resourceId) => false;

    public double GetCurrentAmountOfResources(GameResource resource) => 0;

    public double GetRequestingAmountOfResources(GameResource resource) => 0;

    public bool CanSpendResource(int resourceType, long resourceId, double amount) => false;

    public bool AddResource(int resourceType, long resourceId, double value) => false;

    public bool SpendResource(int resourceType, long resourceId, double amount) => false;

    /// <summary>
    /// Only changes the profile, because ValidateLocalPlayer has already registered the player with
    /// the game server. It fails if the player has no identity yet.
    /// </summary>
    public Task<Reply<Null>> RegisterPlayer(string nickname, string icon, string country) =>
        UpdatePlayer(nickname, icon, country);

    public Task<Reply<Null>> UpdatePlayer(string nickname, string icon, string country) =>
        playersManager.UpdatePlayer(nickname, icon, country);

    public void UpdateWeeklyScores() => playersManager.UpdateWeeklyScores();

    /// <summary>
    /// Checks the balance but reserves nothing, so the crystals may be fewer when SpendHardCurrency
    /// is called. If 50 were approved and 30 are left by then, it takes 30.
    /// </summary>
    public Task<Reply<Null>> PrepareForSpendHardCurrency(PDouble amount) =>
        Task.FromResult<Reply<Null>>(shoppingManager.IsEnoughCrystals(amount.Value) ? Null.Value : Failure.Unknown);

    public void AddHardCurrency(PDouble amount) => shoppingManager.AddCrystals(amount.Value);

    /// <summary>If the player has too few crystals by now, takes all of them.</summary>
    public void SpendHardCurrency(PDouble amount, PlaceOfSpendResources place) =>
        shoppingManager.SpendCrystals(Math.Min(amount.Value, (double)shoppingManager.State.Crystals));

    public bool AddSoftCurrency(PDouble amount)
    {
        shoppingManager.AddMoney(amount.Value);
        return true;
    }

    public async Task<Reply<Null>> PurchaseSubscription()
    {
        // Having no subscription to buy and not completing the purchase give the same failure, and
        // in both cases nothing is published.
        if (shoppingManager.Subscription is not { } subscription || !(await shoppingManager.BuyShopItem(subscription.id)).Value)
            return Failure.Unknown;
        // Other players see a subscriber's name in another colour.
        playersManager.Publish();
        // The update isn't awaited, so the purchase counts as successful even if the server can't
        // be reached.
        return Null.Value;
    }

    public string AmountToPrettyString(double amount) => AmountUtils.ToPrettyString(amount);
}
