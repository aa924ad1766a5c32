using Tarrowind.Bulwarth.UI.Store;
using Tarrowind.GameCore.Ui.Notifications;

namespace Tarrowind.Bulwarth.City.UI.Controllers.Screens;

/// <summary>The treasury, in which one offer is shown and sold.</summary>
public sealed partial class OfferScreen : Screen, IUpdate
{
    private readonly WorldManagers world;
    private readonly BoosterInfoScreen hint = new();

    /// <summary>Shared by all offers, so that only one can be bought at a time.</summary>
    private readonly Loader loader = new();

    private OffersBase offersBase = null!;
    private Countdown timer = null!;
    private DropItemSystem? drops;
    private NotificationsFeature notifications = null!;

    public OfferScreen(WorldManagers world)
    {
        this.world = world;
        Add(hint);
    }

    public override ScreenType Type => ScreenType.Offer;

    /// <summary>The offer to show. Below 1 for the first running one.</summary>
    public int OfferId { get; set; }

    public FaceButton BuyOfferButton { get; private set; } = null!;

    /// <summary>Shows nothing if the offer is over. It may have ended while the player was in the store.</summary>
    public override void Show()
    {
        if (world.Offers.GetActualOffers().Find(offer => OfferId < 1 || offer.Id == OfferId) is not { Reward: { } reward } actual)
            return;
        // False if the screen has opened by itself.
        var isWanted = OfferId >= 1;
        offersBase = actual;
        OfferId = actual.Id;
        Content = Treasury(reward);
        BuyOfferButton.Interactable = isWanted;
        BuyOfferButton.Alpha = isWanted ? 1 : 0;
        hint.BringToFront();
        base.Show();
    }

    public override void Hide()
    {
        hint.Hide();
        base.Hide();
    }

    public void Update()
    {
        if (IsShown)
            timer.Seconds = world.Offers.OffersState.SecondsLeft(offersBase);
    }

    public void OnBuyOfferButtonClick() => Buy().Forget();

    protected override void OnAppeared()
    {
        var price = BuyOfferButton;
        if (price.Interactable)
            return;
        price.Later(SurpriseSeconds, () =>
        {
            price.Interactable = true;
            price.FadeTo(1, 0.2f);
        });
    }

    protected override void OnCreated()
    {
        drops = KRGC.Features.DropItemSystem();
        notifications = KRGC.Features.Notifications();
        Bind(world.Shopping.OnOfferEnd, _ =>
        {
            if (!world.Offers.OffersState.IsActual(offersBase))
                Hide();
        });
    }

    private async Task Buy()
    {
        if (loader.Active)
            return;
        var offer = offersBase;
        loader.Active = true;
        var purchase = await world.Shopping.BuyOfferBase(offer);
        loader.Active = false;
        if (purchase.Value)
            Celebrate(offer);
    }

    /// <summary>Celebrates the purchase while the screen fades out.</summary>
    private void Celebrate(OffersBase offer)
    {
        if (IsGone)
            return;
        Stage.Sound.Play(Sounds.Reward);
        var chest = ToScreen(Size / 2 + new Vector2(-148, -20));
        if (offer.Reward!.goldFactor > 0)
            drops?.DropItem(new SoftCurrencyGameDropItemData(chest));
        if (offer.Reward.crystals > 0)
            drops?.DropItem(new HardCurrencyGameDropItemData(chest));
        notifications.ShowNotification(new Notification(NotificationType.Positive, Texts.OfferBought(Phrase.Of(offer.name))));
    }

    private void ShowHint(OfferReward reward) => hint.Open(reward.Icon, reward.Color, reward.Name, reward.Description);
}
