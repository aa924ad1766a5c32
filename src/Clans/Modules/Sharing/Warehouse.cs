/*
 * Carries clan donations from the server into the game, and limits how often the player may ask
 * for resources. A check fetches the list of donations, notes new ones in State.Grabbing, claims
 * them in batches, and moves those granted to State.Held. They wait there until a caller has them
 * sent to the game adapter or they grow too old. Both lists are saved, so a claim that got no
 * answer is repeated by a later check. OnGameConnected has to run before resources can be looked
 * up or listed.
 */
using Tarrowind.GameCore.Adapters.Resources;

namespace Tarrowind.Clans.ResourceShare;

/// <summary>Members request resources from their clan, and donate them to each other.</summary>
public sealed partial class Warehouse(ClanCore core, WarehouseConfig config) : ClanModule
{
    /// <summary>The most donations that the server hands out in one request.</summary>
    public const int MaxIncomeDonationGrab = 90;

    /// <summary>
    /// Empty until OnGameConnected fills it, so until then lookups return null and the list of
    /// available resources is empty.
    /// </summary>
    private IReadOnlyList<GameResource> resources = [];
    private Task<Reply<Null>>? check;

    public event Block? OnResourceRequested, OnValidate, OnIncomingDonationsEmpty;

    public override string SaveKey => "wrhs";

    public WarehouseState State { get; } = new(config, core.Services.Now);

    private IGameAdapter Game => core.State.Game;

    private WarehouseAdditionalBadges? Badges => core.State.PlayerBadgesStorage?.WarehouseBadges;

    public override void OnGameConnected()
    {
        resources = [.. Game.CreateResourceList().OfType<GameResource>()];
        // The save may have been made while the clock was far ahead.
        State.RequestBlockingTime = Math.Min(State.RequestBlockingTime, core.Now + config.blockRequestInterval);
    }

    public List<GameResource> GenerateAvailableResourcesList() => [.. resources.Where(Game.IsAvailableResource)];

    public GameResource? GetResourceWithTypeById(int type, long id) =>
        resources.FirstOrDefault(resource => resource.type == type && resource.id == id);

    public bool IsAvailableResource(int type, long id) => Game.IsAvailableResource(type, id);

    public double GetRequestingAmountOfResources(GameResource resource) => Game.GetRequestingAmountOfResources(resource);

    public double GetCurrentAmountOfResources(GameResource resource) => Game.GetCurrentAmountOfResources(resource);

    public bool IsRequestAvailableByTime(long? actualTime = null) => (actualTime ?? core.Now) >= State.RequestBlockingTime;

    public async Task<Reply<Null>> RequestResource(GameResource? resource, double amount)
    {
        // Read once, before the await, so that the blocking time counts from the moment of asking
        // and not from the server's answer.
        var now = core.Now;
        if (resource == null || amount < 0 || !IsRequestAvailableByTime(now))
            return Failure.Unknown;
        var reply = await core.RequestResource(resource.type, resource.id, amount);
        if (reply.Value is not { success: true })
            return reply.Failure ?? Failure.Unknown;

        // Reached only after the server agreed, so a refused request doesn't cost the player the
        // waiting time. With now at 1000 and an interval of 600, the next request is possible from
        // 1600 on, that second included.
        State.RequestBlockingTime = now + config.blockRequestInterval;
        core.State.Analytics.AddClanResourceRequestToUserProfile();
        Badges?.UpdateRequestBadgeProgress(1);
        OnResourceRequested.SafeInvoke();
        return Null.Value;
    }

    /// <summary>Fails when the last check is too recent.</summary>
    public async Task<Reply<Null>> TryToValidateWithServer() =>
        State.IsNeedValidation ? await ValidateWithServer() : Failure.Unknown;

    /// <summary>Fetches what the player was given. If a check is already running, waits for that one instead.</summary>
    public Task<Reply<Null>> ValidateWithServer() => check is { IsCompleted: false } ? check : check = Check();

    /// <summary>Forgets the donations that have waited for too long.</summary>
    public void ValidateIncomingDonations() => State.ForgetOldDonations();

    public bool HasIncomingDonation(IncomingDonation donation) => State.Held.Contains(donation);

    /// <returns>False if the game refuses the donation, which is then kept.</returns>
    public bool SendIncomingDonationToGame(IncomingDonation donation) => Take([donation]);

    /// <summary>
    /// Passes a copy, because Take removes entries from State.Held while it loops.
    /// </summary>
    public void SendAllIncomingDonationsToGame() => Take([.. State.Held]);

    public override JSONNode ToJson() => State.ToJson();

    public override void FromJson(JSONNode data) => State.FromJson(data);

    /// <summary>
    /// The invalidate time isn't part of the saved state. It starts at 0, so the first load of a
    /// session checks with the server, while later loads within the interval don't.
    /// </summary>
    protected internal override void OnUserLoaded(PlayerMainInfo? info) => TryToValidateWithServer().Forget();

    private async Task<Reply<Null>> Check()
    {
        // Set before the first await, so that TryToValidateWithServer already declines while this
        // check runs. A failure resets it to 0 below, which lets the next attempt through at once.
        State.InvalidateTime = core.Now + config.invalidateInterval;
        var requests = await core.CheckIncomingDonations();
        if (!requests.Succeeded)
            Logger.Warning(nameof(Warehouse), $"Validate: {requests.Code}; {requests.Message}");
        if (!requests.Succeeded || !await GrabAll(requests.Value!.SelectMany(static request => request.donations)))
        {
            State.InvalidateTime = 0;
            return Failure.Unknown;
        }

        OnValidate.SafeInvoke();
        return Null.Value;
    }

    private async Task<bool> GrabAll(IEnumerable<IncomingDonation> listed)
    {
        // Donations from earlier checks go in separate batches: the server accepts all of a batch or none.
        var unanswered = State.Grabbing.Chunk(MaxIncomeDonationGrab).ToList();
        // ExceptBy also drops repeated ids within the list: with 1 and 2 in Grabbing, a list of 2,
        // 3, 3 leaves one donation 3. ToList must run before Grabbing grows on the next line, or
        // the new donations would exclude themselves.
        var fresh = listed.ExceptBy(State.Grabbing.Select(static known => known.id), static donation => donation.id).ToList();
        State.Grabbing.AddRange(fresh);
        // Saved before any claim is sent. If the game stops before the answer arrives, the next
        // session still knows what to claim again.
        if (fresh.Count > 0)
            core.Services.Save();
        // The batches run side by side: 200 fresh donations make batches of 90, 90 and 20. One
        // failed batch fails the whole check, but donations from the others are still held.
        var grabbed = await Task.WhenAll(unanswered.Concat(fresh.Chunk(MaxIncomeDonationGrab)).Select(Grab));
        return !grabbed.Contains(false);
    }

    private async Task<bool> Grab(IncomingDonation[] batch)
    {
        // Without an answer the batch stays in Grabbing for the next check. Any answer, even a
        // refusal, takes it off that list.
        if ((await core.GrabIncomingDonations([.. batch.Select(static donation => donation.id)])).Value is not { } answer)
            return false;
        State.Grabbing.RemoveAll(batch.Contains);
        State.ForgetOldDonations();
        if (answer.success)
            State.Held.AddRange(batch.Select(donation => donation with { grabTime = core.Now }));
        core.Services.Save();
        return answer.success;
    }

    private bool Take(IncomingDonation[] donations)
    {
        // The count shows whether anything was taken. If the game accepts two of three donations,
        // it falls from 3 to 1: the result is true, the state is saved, and the refused one stays,
        // so OnIncomingDonationsEmpty isn't raised.
        var before = State.Held.Count;
        foreach (var donation in donations)
            if (HasIncomingDonation(donation) && Game.AddResource(donation.resourceType, donation.resourceId, donation.value))
                State.Held.Remove(donation);
        if (State.Held.Count == before)
            return false;

        core.Services.Save();
        if (!State.HasIncomingDonations)
            OnIncomingDonationsEmpty.SafeInvoke();
        return true;
    }
}
