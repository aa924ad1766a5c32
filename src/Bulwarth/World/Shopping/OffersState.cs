namespace Tarrowind.Bulwarth.World.Shopping;

public sealed class OffersState
{
    /// <summary>
    /// Seconds left by the id of each running offer, in the order in which they began. Below 0 it ran out while the game was
    /// closed, and never begins again.
    /// </summary>
    public readonly Utilities.Collections.OrderedDictionary<int, double> offerTimeDictionary = new();

    public readonly List<int> purchasedOffers = [];

    /// <summary>An offer has begun that the player has not been shown yet.</summary>
    public bool IsFirstOfferAppear { get; set; }

    /// <summary>Not above 0 for an offer that does not run.</summary>
    public double SecondsLeft(OffersBase offer) =>
        offerTimeDictionary.ContainsKey(offer.Id) ? offerTimeDictionary.GetValueByKey(offer.Id) : 0;

    /// <summary>It runs and the player has not bought it.</summary>
    public bool IsActual(OffersBase offer) => SecondsLeft(offer) > 0 && !purchasedOffers.Contains(offer.Id);
}
