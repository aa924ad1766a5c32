using Tarrowind.Bulwarth.City.Model;

namespace Tarrowind.Bulwarth.City;

/// <summary>Where the player is between two battles.</summary>
public sealed partial class CitySceneController(SceneLoader scenes, WorldManagers world, CitySceneLoadParameters arrival)
    : SceneController, IBattleLauncher
{
    private CityView view = null!;

    public override void ActivateScene()
    {
        var hearts = world.Config.data.hearts;
        world.Lives.Init(hearts.heartsCount, hearts.timeToRepairHeart);
        view = Add(new CityView(world, TryLaunchBattle, this));
        if (arrival.IsAfterVictory)
            view.Town.Welcome();
        CheckOffers();
    }

    public void CheckOffers()
    {
        var state = world.Offers.OffersState;
        world.Offers.UpdateOffersStatus();
        view.Offers.SetOffers(world.Offers.GetActualOffers());
        if (state.IsFirstOfferAppear)
            view.Screens.Enqueue(() => view.Screens.ShowOfferScreen(-1));
        state.IsFirstOfferAppear = false;
    }
}
