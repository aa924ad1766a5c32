namespace Tarrowind.Bulwarth.World.Shopping;

public sealed class OffersState
{
    /// <summary>
    /// Seconds left for each running offer, by its id, in the order they started. If below 0, the offer ran out while the game
    /// was closed, and never starts again.
    /// </summary>
    public readonly Utilities.Collections.OrderedDictionary<int, double> offerTimeDictionary = new();

    public readonly List<int> purchasedOffers = [];

    /// <summary>A new offer has started, and the player hasn't been shown it yet.</summary>
    public bool IsFirstOfferAppear { get; set; }

    /// <summary>Zero or less if the offer isn't running.</summary>
    public double SecondsLeft(OffersBase offer) =>
        offerTimeDictionary.ContainsKey(offer.Id) ? offerTimeDictionary.GetValueByKey(offer.Id) : 0;

    /// <summary>Whether the offer is running and hasn't been bought.</summary>
    public bool IsActual(OffersBase offer) => SecondsLeft(offer) > 0 && !purchasedOffers.Contains(offer.Id);
}
