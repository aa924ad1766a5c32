using Tarrowind.GameCore.Adapters.Perks;

namespace Tarrowind.Clans.Model.Perks;

/// <summary>
/// The server turns the spheres that members gather into points, which moderators spend on the game's perks.
/// </summary>
public sealed class PerksStorage(ClanCore core, PerksStorageConfig config, IClanAnnouncer announcer) : ClanModule
{
    private Task validation = Task.CompletedTask;

    public event Block? OnReset, OnValidate, OnTryLevelUpPerk;

    /// <summary>Raised when a request to raise a perk's level has ended: true if it worked.</summary>
    public event Block<bool>? OnLevelUpPerk;

    /// <summary>Passes the clan's perk points, then its spheres.</summary>
    public event Block<long, long>? OnPerksAndSpheresLoaded;

    public override string SaveKey => "prksstrg";

    public PerksStorageState State { get; } = new(config, core.Services.Now);

    public PDouble PerksResetPrice => config.perksResetCost;

    public static string GenerateClanJoinToken(Clan clan) => clan.Id + Guid.NewGuid();

    public override void OnGameConnected() =>
        State.PerkCache = new PerkCache([.. core.State.Game.CreatePerksList().OfType<PerkData>()]);

    /// <summary>Whether the player is a member of this clan. False for applicants.</summary>
    public bool IsUserInClan(Clan? clan) => core.State.IsUserClan(clan) && core.State.Role.IsClanMember();

    public bool CanSpendPerk(PerkData perkData, GamePerk gamePerk, Clan? clan) =>
        core.State.IsUserClan(clan) && core.State.Role.IsModerator() && gamePerk.level < State.MaxPerkLevel
        && perkData.LevelDataProvider.GetLevelUpPrice(gamePerk.level + 1) <= State.Perks;

    public bool CanSpendAnyPerk(Clan? clan) => State.PerkCache.perks.Any(perk => CanSpendPerk(perk, State.PerkOf(perk.Id), clan));

    /// <summary>The points that a reset gives back.</summary>
    public long GetResetPointsCount() =>
        State.ActivePerks.Sum(
            perk => State.PerkCache.FindById(perk.id)?.LevelDataProvider.GetTotalPointsToLevel(perk.level) ?? 0);

    public void TryToValidateWithServer(bool force)
    {
        if (validation.IsCompleted && (force || State.IsNeedValidate))
            ValidateWithServer().Forget();
    }

    public Task ValidateWithServer() => validation = Validate();

    public async Task LoadPerksAndSpheres()
    {
        if ((await core.GetPerksAndSpheres()).Value is not { } answer)
            return;
        State.UpdatePerksAndSpheres(answer.availablePerksCount, answer.maxPerkLevel, answer.spheresCount, answer.maxSpheresCount);
        OnPerksAndSpheresLoaded.SafeInvoke(State.Perks, State.Spheres);
    }

    /// <summary>Doesn't check that the clan has the points: <see cref="CanSpendPerk"/> and the server do.</summary>
    public async Task<Reply<Null>> LevelUpPerk(long perkId)
    {
        if (State.PerkCache.FindById(perkId) == null || State.PerkOf(perkId).level >= State.MaxPerkLevel)
            return Failure.Unknown;
        OnTryLevelUpPerk.SafeInvoke();
        var reply = await core.LevelUpPerk(perkId);
        if (reply.Value is { } answer)
            State.UpdateActivePerks(answer.ActivePerks);
        OnLevelUpPerk.SafeInvoke(reply.Succeeded);
        if (reply.Succeeded)
            await ValidateWithServer();
        return reply.Select(static _ => Null.Value);
    }

    /// <summary>Shows the player a warning if it fails.</summary>
    public async Task<Reply<Null>> ResetPerks()
    {
        var reply = await core.Pay(PerksResetPrice, PlaceOfSpendResources.PerksReset, core.ResetPerks);
        if (!reply.Succeeded)
        {
            announcer.Warn(Texts.ClansPerksResetError);
            return reply;
        }

        State.UpdateActivePerks(null);
        OnReset.SafeInvoke();
        await LoadPerksAndSpheres();
        return reply;
    }

    /// <summary>Takes the player's spheres away if they were gathered for another clan.</summary>
    public async Task<bool> ValidateScoreAsync()
    {
        if (State.IsScoreValidated)
            return true;
        var token = (await core.State.ProfileCache.GetCurrentServerPlayerAsync()).Value?.ClanJoinToken;
        if (string.IsNullOrEmpty(token))
            return State.IsScoreValidated = false;
        if (token != State.LastScoredToken)
            core.State.Game.ResetSpheres();
        State.LastScoredToken = token;
        return State.IsScoreValidated = true;
    }

    public void InvalidateScore()
    {
        State.IsScoreValidated = false;
        core.State.Game.ResetSpheres();
    }

    /// <summary>Call this when the player has gathered spheres.</summary>
    public void SpheresGain(long deltaSpheres)
    {
        if (core.State.IsUserInClan)
            core.State.PlayerBadgesStorage?.PerksBadges?.UpdatePerksXpGainProgress(deltaSpheres);
    }

    public override JSONNode ToJson() => State.ToJson();

    public override void FromJson(JSONNode data) => State.FromJson(data);

    protected internal override void Update(FrameClock frames)
    {
        // Not before the player has registered and their state has been loaded.
        if (core.Initialized)
            TryToValidateWithServer(force: false);
    }

    protected internal override void OnUserLoaded(PlayerMainInfo? info)
    {
        if (core.State.Clan is { } clan && string.IsNullOrEmpty(core.State.Game.ClanJoinToken))
            core.State.Game.UpdateClanJoinToken(GenerateClanJoinToken(clan));
        State.UpdateActivePerks(info?.ActivePerks);
    }

    protected internal override void OnJoiningClan(Clan clan)
    {
        InvalidateScore();
        core.State.Game.UpdateClanJoinToken(GenerateClanJoinToken(clan));
    }

    protected internal override void OnClanLeaved()
    {
        State.UpdateActivePerks(null);
        TryToValidateWithServer(force: true);
    }

    protected internal override Task PrepareScore() => ValidateScoreAsync();

    private async Task Validate()
    {
        State.InvalidateTime = core.Now + config.validateInterval;
        var loading = LoadPerksAndSpheres();
        var reply = await core.Validate();
        await loading;
        if (reply.Succeeded)
            OnValidate.SafeInvoke();
    }
}
