namespace Tarrowind.Bulwarth.City.UI.Controllers;

/// <summary>The buttons of the first running offers. An ended offer isn't replaced until the next visit to the city.</summary>
/// <param name="open">Shows the offer with this id.</param>
public sealed class OffersContainerController(WorldManagers world, Action<int> open) : Column
{
    private const int MaxCount = 2;

    private readonly List<OfferButtonController> visibleOffers = [];

    public void SetOffers(IEnumerable<OffersBase> activeOffers)
    {
        foreach (var offer in activeOffers.Take(MaxCount))
            visibleOffers.Add(Add(new OfferButtonController(offer, world, () => open(offer.Id))));
    }

    protected override void OnCreated() => Bind(world.Shopping.OnOfferEnd, _ => OnOfferEnd());

    private void OnOfferEnd()
    {
        foreach (var button in visibleOffers.FindAll(button => !world.Offers.OffersState.IsActual(button.Offer)))
        {
            visibleOffers.Remove(button);
            button.Interactable = false;
            button.ScaleTo(0, 0.25f).OnEnd(button.Destroy);
        }
    }
}
