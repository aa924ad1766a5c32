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
        set => playersManager.Player.ActiveBadge = value;
    }

    /// <summary>They are part of the player's record, and so are saved and shown to others.</summary>
    public IEnumerable<PlayerBadge>? UnlockedBadges
    {
        get => playersManager.Player.UnlockedBadges;
        set => playersManager.Player.UnlockedBadges = [.. value ?? []];
    }

    public string PlayerId => playersManager.Player.Id;

    public string? Icon => playersManager.Player.Icon;

    public string? Nickname => playersManager.Player.Nick;

    public string? Country => playersManager.Player.Country;

    public string? ConfigVersion => gameConfiguration.version;

    public string? PlayerKey => playersManager.Player.PrivateKey;

    public string CurrencyAmount => AmountToPrettyString(shoppingManager.State.Crystals);

    public long League => playersManager.Player.League;

    public long StartGameDate => playersManager.Player.RegisterDate;

    public double Score => playersManager.Score;

    public double WeeklyScore => playersManager.Player.WeeklyScore;

    public double CoinsPerSecond => 0;

    public bool HasSubscription => false;

    public string? SubscriptionId => playersManager.Player.SubscriptionId;

    /// <summary>Before the framework is given this adapter.</summary>
    public void ValidateLocalPlayer(Block onSuccess, FailBlock onFail) => playersManager.ValidatePlayer(onSuccess, onFail);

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

    public void GetInGameResourceDependInfo(int resType, long resId, int maxRequired, Block<ResourceDependInfo>? onSuccess) { }

    public void LeagueTakeReward(int playerLeague) { }

    public bool IsAvailableResource(GameResource resource) => false;

    public bool IsAvailableResource(int resourceType, long resourceId) => false;

    public double GetCurrentAmountOfResources(GameResource resource) => 0;

    public double GetRequestingAmountOfResources(GameResource resource) => 0;

    public bool CanSpendResource(int resourceType, long resourceId, double amount) => false;

    public bool AddResource(int resourceType, long resourceId, double value) => false;

    public bool SpendResource(int resourceType, long resourceId, double amount) => false;

    public void RegisterPlayer(string nickname, string icon, string country, Block? onSuccess, FailBlock? onFail) =>
        UpdatePlayer(nickname, icon, country, onSuccess, onFail);

    public void UpdatePlayer(string nickname, string icon, string country, Block? onSuccess, FailBlock? onFail) =>
        playersManager.UpdatePlayer(nickname, icon, country, onSuccess, onFail);

    public void UpdateWeeklyScores() => playersManager.UpdateWeeklyScores();

    public void PrepareForSpendHardCurrency(PDouble amount, Block? onSuccess, FailBlock? onFail)
    {
        if (shoppingManager.IsEnoughCrystals(amount.Value))
            onSuccess.SafeInvoke();
        else
            onFail.SafeInvoke();
    }

    public void AddHardCurrency(PDouble amount) => shoppingManager.AddCrystals(amount.Value);

    public void SpendHardCurrency(PDouble amount, PlaceOfSpendResources place) =>
        shoppingManager.SpendCrystals(amount.Value, null, null);

    public bool AddSoftCurrency(PDouble amount)
    {
        shoppingManager.AddMoney(amount.Value);
        return true;
    }

    public void PurchaseSubscription(Block? onSuccess, FailBlock? onFail) => onFail.SafeInvoke();

    public string AmountToPrettyString(double amount) => AmountUtils.ToPrettyString(amount);
}
