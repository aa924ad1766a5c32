using Tarrowind.Bulwarth.City;
using Tarrowind.Bulwarth.City.UI.Controllers;

namespace Tarrowind.Gallery.City;

/// <summary>Every offer of the configuration, and the buttons of two of them in the town.</summary>
public sealed class OffersScene : GalleryScene
{
    public OffersScene()
    {
        var world = new WorldManagers(ConfigurationFiles.LoadBuiltIn()) { Battles = { Level = 17, CastleWave = 17 } };
        world.Lives.Init(maxAmount: 5, cooldown: 600);
        world.Shopping.AddCrystals(46);
        // Gives the player an artifact that is also in the new castle's pack. The pack's page then shows a warning.
        world.Artifacts.AddArtifact(world.Config.collections.artifacts.GetById(9)!);
        var offers = world.Config.collections.offersBases.ToArray();
        foreach (var offer in offers)
            world.Offers.AddWinOffer(offer);
        var city = new CityView(world, static () => { });
        city.Offers.SetOffers(offers);
        ShowGame(city);

        Step("the town", static () => { });
        foreach (var offer in offers.Reverse())
            Step(offer.name, () => city.Screens.ShowOfferScreen(offer.Id));
        Step("ask what it holds", () => Click(All<OfferRewardItem>().First().All<RoundButton>().Single()));
        Step("enough said", () => Click(All<Panel>().Single().All<RoundButton>().Single()));
        Step("buy it", () => Click(city.Screens.Offer.BuyOfferButton));
        Check("its button is gone", () => All<OfferButtonController>().Count() == 1);
    }
}
