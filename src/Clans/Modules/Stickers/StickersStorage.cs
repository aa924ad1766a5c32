/*
 * Joins two sources: the sticker catalogue, which StickersCache reads from bundles, and the
 * player's own stickers, which come from the save. The two are independent, so a sticker can be
 * owned while its pack is missing from the catalogue. Purchases, gifts and usage counts all go
 * through Own, which replaces the record and raises OnStickersUpdated. Callers that need the
 * bundles pair LoadStickersFromCache with UnloadCachedStickers, and the bundles are released with
 * the last claim.
 */
using Tarrowind.Bundler;
using Tarrowind.Clans.Model.Chat.Stickers.Cache;

namespace Tarrowind.Clans.Model.Chat.Stickers;

/// <summary>All stickers, and which of them the player owns.</summary>
public sealed class StickersStorage : ClanModule
{
    private const string LogTag = "[Stickers]", UsageCountKey = "sgcntk";

    private readonly ClanCore core;
    private readonly IClanAnnouncer announcer;
    private readonly StickersCache cache;
    private readonly Dictionary<string, OwnedSticker> owned = [];
    /// <summary>
    /// Calls of LoadStickersFromCache that UnloadCachedStickers hasn't matched yet.
    /// </summary>
    private int claims;

    /// <param name="packs">One bundle per pack.</param>
    public StickersStorage(ClanCore core, BundleConfiguration packs, BundlerManager bundler, IClanAnnouncer announcer)
    {
        this.core = core;
        this.announcer = announcer;
        cache = new StickersCache(bundler, packs.AllBundleInfo);
        // Attached before loading starts, so that a bundle that finishes at once isn't missed.
        cache.OnStickerPacksLoaded += loaded =>
        {
            // ToDictionary throws on a repeated key, so DistinctBy first keeps the sticker of the
            // earliest pack. If one pack has a and b, and the next has b and c, then b comes from
            // the first.
            StickersDictionary = loaded.SelectMany(static pack => pack.Stickers).DistinctBy(static sticker => sticker.Id)
                .ToDictionary(static sticker => sticker.Id);
            // Covers packs that arrive after LoadStickersFromCache was called, which could only
            // read the pictures of packs known by then.
            if (claims > 0)
                cache.ReadPicturesAhead().Forget();
            OnStickersUpdated?.Invoke();
        };
        // This load isn't counted as a claim, so these bundles stay loaded until a later claim is
        // made and given up.
        cache.LoadStickerBundles();
    }

    /// <summary>Raised when packs have loaded, or the player has gained or sent a sticker.</summary>
    public event Action? OnStickersUpdated;

    public override string SaveKey => "stckrs";

    /// <summary>In the order of the packs; null until the first pack has loaded or failed to.</summary>
    public IReadOnlyDictionary<string, StickerData>? StickersDictionary { get; private set; }

    public StickerData? GetStickerData(string stickerId) => StickersDictionary?.GetValueOrDefault(stickerId);

    public bool CheckStickerOwned(string stickerId) => owned.ContainsKey(stickerId);

    public OwnedSticker? GetOwnedSticker(string stickerId) => owned.GetValueOrDefault(stickerId);

    public bool CheckStickerToShow(StickerData sticker) =>
        sticker.StickerType != StickerType.Hided || CheckStickerOwned(sticker.Id);

    /// <summary>
    /// Loads the packs, and keeps them loaded until a matching call of <see cref="UnloadCachedStickers"/>.
    /// </summary>
    public void LoadStickersFromCache()
    {
        claims++;
        cache.LoadStickerBundles();
        cache.ReadPicturesAhead().Forget();
    }

    public void UnloadCachedStickers()
    {
        // The first test keeps the count from going below zero when there are more unloads than
        // loads. After two loads, the second unload brings it to 0 and releases the bundles.
        // StickersDictionary keeps its entries.
        if (claims > 0 && --claims == 0)
            cache.UnloadStickerBundles();
    }

    /// <summary>Buys a sticker, and tells the player whether the payment succeeded.</summary>
    public async Task<Reply<Null>> TryBuySticker(string stickerId)
    {
        if (WhyNotForSale(stickerId) is { } reason)
        {
            Logger.Warning(LogTag, reason);
            return new Failure(1, reason);
        }

        // Held across the await, so that the analytics below go to the state in which the purchase
        // began.
        var state = core.State;
        var price = GetStickerData(stickerId)!.Price;
        // Own is handed to Pay as a callback, so granting the sticker is part of the payment and
        // doesn't happen here afterwards.
        var reply = await core.Pay(price, PlaceOfSpendResources.BuySticker, () => Own(new OwnedSticker(stickerId)));
        if (reply.Succeeded)
        {
            announcer.Confirm(Texts.ChatStickerBuy);
            state.Analytics.OnBuySticker(state.User?.Score ?? 0, state.Game.CurrencyAmount);
        }
        else
        {
            announcer.Warn(Texts.ChatStickerBuyError);
            state.Analytics.OnBuyStickerError(reply.Code);
        }

        return reply;
    }

    /// <summary>Gives the player a sticker for free, even if its pack isn't loaded.</summary>
    public void AddStickerToPlayer(string stickerId, bool showNewStickerAlert)
    {
        if (stickerId == "" || CheckStickerOwned(stickerId))
            return;
        // A sticker that isn't in the catalogue has no picture to show, so it is given without an
        // alert.
        if (showNewStickerAlert && GetStickerData(stickerId) != null)
            announcer.ShowSticker(stickerId, Texts.ChatStickersNewSticker);
        Own(new OwnedSticker(stickerId));
        core.Services.Save();
    }

    public void AddStickerUsage(string stickerId)
    {
        // Sending a sticker that the player doesn't own is ignored. Otherwise counting its use
        // would make it owned.
        if (GetOwnedSticker(stickerId) is not { } sticker)
            return;
        Own(sticker with { UsageCount = sticker.UsageCount + 1 });
        core.Services.Save();
    }

    /// <summary>
    /// One entry per sticker, named by its id, with the usage count inside.
    /// </summary>
    public override JSONNode ToJson() =>
        JSONNode.Of(owned.Values.Select(static sticker => (sticker.Id, JSONNode.Of((UsageCountKey, sticker.UsageCount)))));

    public override void FromJson(JSONNode data)
    {
        // TryAdd leaves a sticker that is already in memory as it is, with its current count.
        foreach (var id in data.Names)
            owned.TryAdd(id, new OwnedSticker(id, data[id][UsageCountKey].AsInt()));
    }

    protected internal override void OnStickerSent(string stickerId) => AddStickerUsage(stickerId);

    /// <summary>
    /// Returns null if the sticker can be bought. The missing dictionary is tested before the
    /// lookup, which gives null in that case too and would lead to the wrong reason.
    /// </summary>
    private string? WhyNotForSale(string stickerId) =>
        stickerId == "" ? "Sticker ID is null!"
        : StickersDictionary == null ? "Sticker dictionary is null!"
        : GetStickerData(stickerId) == null ? $"Sticker with id:{stickerId} not find!"
        : CheckStickerOwned(stickerId) ? "Sticker already bought!"
        : null;

    private void Own(OwnedSticker sticker)
    {
        owned[sticker.Id] = sticker;
        OnStickersUpdated?.Invoke();
    }
}
