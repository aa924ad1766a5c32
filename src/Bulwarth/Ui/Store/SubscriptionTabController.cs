/*
 * Presents the subscription and sells it through the Till, with buttons to restore purchases and
 * to open the legal pages. UpdateViews derives price, button text and clickability from the shop's
 * state. It runs through PriceUpdating when the page appears or the product is updated, and
 * directly after a purchase or an attempt to restore one. The features behind the small buttons
 * are fetched in OnCreated, after the constructor has wired the clicks.
 */
using Tarrowind.Bulwarth.UI.Store;
using Tarrowind.GameCore.Features.CoreDefaults;
using Tarrowind.GameCore.Ui.Notifications;

namespace Tarrowind.Bulwarth.City.UI.Controllers.Store;

/// <summary>The page of the store that sells the subscription.</summary>
public sealed class SubscriptionTabController : Widget
{
    private static readonly TextStyle note = new(12) { Color = Theme.Ink };

    private readonly ShoppingManager shopping;
    /// <summary>
    /// Null if the shop has no subscription; then there is no product to watch, and PriceUpdating
    /// isn't added.
    /// </summary>
    private readonly ShopItem? item;
    private readonly TextLine subscriptionPrice = new(Theme.Heading with { Case = LetterCase.Upper, Color = Theme.Gain });
    private readonly Particles sparkles = new(Effects.Sparkles) { Position = new Vector2(270, 190) };
    /// <summary>
    /// Both features are empty until OnCreated. The click handlers read the fields only when
    /// clicked, not when the constructor creates them.
    /// </summary>
    private CoreDefaultsFeature defaults = null!;
    private NotificationsFeature notifications = null!;

    public SubscriptionTabController(ShoppingManager shopping, Till till)
    {
        this.shopping = shopping;
        Anchor = Anchor.Fill;
        item = shopping.Subscription;
        if (item != null)
            AddComponent(new PriceUpdating(item, UpdateViews));
        // The till calls Celebrate only if the purchase succeeded and the store is still open.
        SubscribeButton = new Button(Texts.StoreSubscribe, () => till.Buy(item!, Celebrate)) { Width = 170 };
        Children =
        [
            new Rays(190, 0.2f).At(276, 186),
            new Picture(Sprites.Store.Crest) { Components = [new Hovering(2.5f, 0)] }.At(276, 190),
            Twinkling.Spark(222, 250, 14, 0),
            Twinkling.Spark(326, 262, 10, 0.45f),
            new Picture(Sprites.Store.Charter) { StandsOnOrigin = true }.At(488, 186),
            new Column
            {
                Spacing = 5,
                Children =
                [
                    new TextLine(Theme.Heading with { Size = 21 }, Texts.StoreSubTitle) { MaxWidth = 196 },
                    new Label(Texts.StoreSubDesc) { Style = note, Align = Align.Center, MaxWidth = 196 },
                    subscriptionPrice,
                    SubscribeButton,
                ],
            }.At(488, 187),
            new Row
            {
                Spacing = Theme.Gap,
                Children =
                [
                    Small(Texts.StoreRestore, 160, Restore),
                    Small(Texts.StorePolicy, 118, () => Stage.Platform.Links.Open(defaults.PrivacyUrl)),
                    Small(Texts.StoreTerms, 118, () => Stage.Platform.Links.Open(defaults.TermsUrl)),
                ],
            }.At(403, 54),
            sparkles,
        ];
    }

    public Button SubscribeButton { get; }

    protected override void OnCreated()
    {
        // Must stay ahead of any click on the small buttons, which use these two without a check
        // for null.
        defaults = KRGC.Features.CoreDefaults();
        notifications = KRGC.Features.Notifications();
    }

    private static Button Small(Phrase text, float width, Action clicked) =>
        new(text, clicked) { Look = ButtonLook.Neutral, Size = new Vector2(width, Theme.SmallButton) };

    /// <summary>
    /// Reads everything from the shop again and keeps no state of its own, so it can be called at
    /// any time and as often as needed.
    /// </summary>
    private void UpdateViews()
    {
        var isSubscribed = shopping.State.IsHaveSubscription;
        // Without a product there is no price to format, and the line gets the default phrase.
        subscriptionPrice.Text = item == null ? default : Texts.ShopSubPrice(item.LocalizedPrice);
        SubscribeButton.Text = isSubscribed ? Texts.StoreSubscribed : Texts.StoreSubscribe;
        // Once subscribed, the player can't click the button again, so the page doesn't sell the
        // same subscription twice.
        SubscribeButton.Interactable = item != null && !isSubscribed;
    }

    private void Celebrate()
    {
        Stage.Sound.Play(Sounds.Reward);
        sparkles.Play();
        // The button has to switch to "subscribed" right after the purchase, whether or not the
        // platform's store reports an update.
        UpdateViews();
    }

    /// <summary>
    /// Tells the player the outcome either way: a positive note on success, a warning otherwise.
    /// </summary>
    private void Restore()
    {
        notifications.ShowNotification(shopping.RestorePurchases().Succeeded
            ? new Notification(NotificationType.Positive, Texts.StoreRestored)
            : new Notification(NotificationType.Warning, Texts.KrgcInitErrorTitle));
        // Restoring may have brought the subscription back, which changes the button's text and
        // disables it.
        UpdateViews();
    }
}
