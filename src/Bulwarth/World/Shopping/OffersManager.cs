using System.Globalization;

namespace Tarrowind.Bulwarth.World.Shopping;

/// <summary>Starts offers when their conditions hold, counts them down and ends them.</summary>
/// <param name="attemptsToWin">Attempts since the last victory, counting the upcoming one.</param>
/// <param name="totalTime">Seconds since the first launch, by the trusted clock.</param>
/// <param name="unixTime">Unix time in seconds, for offers that end on a certain day.</param>
public sealed class OffersManager(
    OffersState state, ShoppingManager shopping, GameConfiguration config, IBattleSaveState battles, ISaveProvider saves,
    Func<int> attemptsToWin, Func<long> totalTime, Func<long> unixTime) : ISaveable
{
    private const string Key = "offers", RunningKey = "ofr_tm_dctnr_nw", PurchasedKey = "ofr_prchsd";

    private long countedUntil;

    public OffersState OffersState => state;

    private OffersContainer Offers => config.collections.offersBases;

    public void Initialize()
    {
        saves.AddSaveable(this);
        var data = saves.GetSaveDataByKey(Key)?.Data ?? JSONNode.Object();
        foreach (var entry in data[RunningKey])
        {
            if (Offers.GetById(entry["index"].AsInt()) is not { Id: > 0 } offer)
                continue;
            Run(offer, entry["time"].AsDouble() - (offer.removeAfterClose ? 0 : Math.Max(0, saves.TimeBetweenSessions)));
        }

        state.purchasedOffers.AddRange(data[PurchasedKey].Select(id => id.AsInt()).Where(id => Offers.GetById(id) != null));
    }

    /// <summary>Starts the offers that are due. Call when the player enters the city.</summary>
    public void UpdateOffersStatus()
    {
        foreach (var offer in Offers)
            if (IsDue(offer) && !AddWinOffer(offer))
                AddWinOffer(Offers.GetById(offer.alternativeOffer));
    }

    /// <returns>Whether this call has started the offer.</returns>
    public bool AddWinOffer(OffersBase? offer)
    {
        if (offer?.Reward == null || state.offerTimeDictionary.ContainsKey(offer.Id))
            return false;
        var seconds = Duration(offer);
        if (seconds <= 0)
            return false;
        Run(offer, seconds);
        shopping.OnOfferAppear.OnNext(state);
        // A bought offer may run again, but isn't shown again.
        state.IsFirstOfferAppear |= state.IsActual(offer);
        return true;
    }

    /// <summary>The offers to show, in the order of the configuration.</summary>
    public List<OffersBase> GetActualOffers() => [.. Offers.Where(state.IsActual)];

    /// <summary>Call every frame. Uses the trusted clock, so the time while the game was suspended counts too.</summary>
    public void Update()
    {
        var now = totalTime();
        if (now > countedUntil)
            Tick(now - countedUntil);
        countedUntil = now;
    }

    public void Tick(float removeTime)
    {
        var running = state.offerTimeDictionary;
        for (var i = running.Count - 1; i >= 0; i--)
        {
            var (id, seconds) = running.GetAt(i);
            if (seconds < 0 || Offers[id].removeAfterClose)
                continue;
            if (seconds > removeTime)
            {
                running.WriteValueByKey(id, seconds - removeTime);
                continue;
            }

            running.RemoveAt(i);
            shopping.OnOfferEnd.OnNext(Unit.Default);
        }
    }

    public SaveData ToSaveData()
    {
        // Right after a resume, the time away must count before the save is written.
        Update();
        var data = JSONNode.Object();
        data[RunningKey] = JSONNode.Array(state.offerTimeDictionary.Select(static offer =>
        {
            var entry = JSONNode.Object();
            entry["index"] = offer.Key;
            entry["time"] = offer.Value;
            return entry;
        }));
        data[PurchasedKey] = JSONNode.Array(state.purchasedOffers.Select(static id => (JSONNode)id));
        return new SaveData(Key, data);
    }

    private void Run(OffersBase offer, double seconds)
    {
        // First counts down the other offers, so that this one starts with its full time.
        Update();
        state.offerTimeDictionary[offer.Id] = seconds;
    }

    private bool IsDue(OffersBase offer) => !offer.onlyIos && attemptsToWin() - 1 >= offer.defeatToUnlock
        && battles.Wave >= offer.waveStart && !(offer.sessionStart > 0 && saves.IsFirstLaunch);

    /// <summary>In seconds; zero or less if the offer's last day has passed.</summary>
    private long Duration(OffersBase offer)
    {
        if (offer.endDateTime.Length == 0)
            return offer.time * 60;
        if (DateTimeOffset.TryParse(offer.endDateTime, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal, out var end))
            return end.ToUnixTimeSeconds() - unixTime();
        Log.Warning($"Offer {offer.Id} is skipped: \"{offer.endDateTime}\" is no date.");
        return 0;
    }
}
