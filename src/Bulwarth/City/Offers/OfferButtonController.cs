/*
 * Shows a running offer as a framed button with its picture, name, saving mark and countdown. The
 * constructor builds everything but the time once from the offer, and Update then passes the
 * seconds left to the countdown. Taps go to the clicked callback through the base class.
 */
using Tarrowind.Bulwarth.UI.Store;

namespace Tarrowind.Bulwarth.City.UI.Controllers;

/// <summary>The button of a running offer at the edge of the town, with the time left.</summary>
public sealed class OfferButtonController : FaceButton, IUpdate
{
    /// <summary>
    /// Static because it is handed to the base constructor, which runs before instance members may
    /// be used.
    /// </summary>
    private static readonly ButtonLook look = new(
        Sprites.City.Offers.Frame, Sprites.City.Offers.FrameHover, Sprites.City.Offers.FramePressed, Sprites.City.Offers.Frame);

    private readonly WorldManagers world;
    private readonly Countdown timer = new(letters: 9, Theme.Cream) { Floating = true };

    public OfferButtonController(OffersBase offer, WorldManagers world, Action clicked) : base(look, clicked)
    {
        Offer = offer;
        this.world = world;
        Size = new Vector2(84, 74);
        // The look depends on the furthest castle at this moment; a castle opened later doesn't
        // alter a button that already exists.
        var (picture, color) = OfferViewConfig.Look(offer, world.Battles.FurthestCastle(world.Config));
        var icon = new Picture(picture)
        {
            Size = new Vector2(55, 41), KeepsAspect = true, Position = new Vector2(-5, 11), Components = [new Swaying(3, 3)],
        };
        var name = Theme.Bright(9.4f) with { Drop = 0.6f, Case = LetterCase.Upper, LineSpacing = 0.95f };
        Content.Add(new Showcase(new Vector2(74, 59), color, icon) { Floating = true, Position = new Vector2(0, 0.5f) });
        // The name comes from the offer's data, so its length is limited here to two lines within
        // a width of 72.
        Content.Add(new Label(Phrase.Of(offer.name))
        {
            Floating = true, Anchor = Anchor.Bottom, Position = new Vector2(0, 12.5f), Width = 72,
            Style = name, Align = Align.Center, MaxLines = 2,
        });
        Content.Add(timer.At(42, 1.5f));
        // At the right corner: in the first town, the left corner is close to the gate.
        Add(new SavingMark(offer.profit, 33).At(71, 68));
    }

    public OffersBase Offer { get; }

    /// <summary>
    /// Cheap enough for each frame, since Countdown drops the fraction and rewrites its text only
    /// when the whole second changes: 59.9 and 59.2 both count as 59.
    /// </summary>
    public void Update() => timer.Seconds = world.Offers.OffersState.SecondsLeft(Offer);
}
