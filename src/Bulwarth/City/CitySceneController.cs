using Tarrowind.Bulwarth.City.Model;
using Tarrowind.Bulwarth.City.UI.Controllers.Panels;

namespace Tarrowind.Bulwarth.City;

/// <summary>The city, where the player is between two battles.</summary>
public sealed partial class CitySceneController(SceneLoader scenes, WorldManagers world, CitySceneLoadParameters arrival)
    : SceneController, IBattleLauncher
{
    private CityView view = null!;

    protected override void ProcessSceneActivation()
    {
        var hearts = world.Config.data.hearts;
        world.Lives.Init(hearts.heartsCount, hearts.timeToRepairHeart);
        view = Add(new CityView(world, TryLaunchBattle, this));
        var lessons = view.Add(new CityPanels(world, view).Teach(() => !isDeparting));
        view.AddComponent(new TestAlretRate(() => !isDeparting && !view.Screens.IsBusy && lessons.Shown == null));
        if (arrival.IsAfterVictory)
            view.Town.Welcome();

        // Each may queue a screen; the player sees them in this order.
        CheckAnnouncements(world.Battles.HasNews);
        CheckFreeSpin();
        CheckOffers();
    }

    /// <param name="afterVictory">Whether a victory has unlocked something that hasn't been announced yet.</param>
    public void CheckAnnouncements(bool afterVictory)
    {
        if (!afterVictory)
            return;
        view.Screens.Enqueue(() =>
        {
            view.Screens.ShowAnnouncementScreen(isLocked: false, null);
            world.Battles.HasNews = false;
            world.Saves.Save(SavePriority.Default);
        });
    }

    /// <summary>Opens the wheel as a reminder, or to hand over a prize if the game was closed during a spin.</summary>
    public void CheckFreeSpin()
    {
        if (world.Fortune.IsReminderDue || world.Fortune.State.IsRewardPending)
            view.Screens.Enqueue(view.Screens.ShowFortuneScreen);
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
