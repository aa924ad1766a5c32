/*
 * Plays a flight across the store whenever BattleSaveState reports through EventBoosterPay that a
 * booster was paid for. AnimationTrigger finds the matching item, hides its icon and sends a copy
 * through one timed sequence: FlyOut, Burst, FlyBack and finally Land. Land is the single place
 * that cleans up, and it also runs before a new flight and when the widget is disabled. The
 * subscription lasts only while the widget is enabled, so OnEnabled and OnDisabled must stay a
 * pair.
 */
using Tarrowind.Bulwarth.City.UI.Controllers.Store;

namespace Sources.City.UI.Controllers;

/// <summary>Celebrates a new booster: its picture flies to the middle of the store, spins in sparks and flies back.</summary>
public sealed class AnimationBoosterUIController : Widget
{
    private const float Seconds = 1.2f;

    /// <summary>
    /// Both effects go off in one burst each time Burst plays them, and so they need no stopping in
    /// Land.
    /// </summary>
    private static readonly Effect puff = Effects.Dust with { Burst = 16, Speed = (150, 260), Spread = 360, Size = (0.9f, 1.5f) };
    private static readonly Effect glitter = Effects.Sparkles with { Burst = 26, Speed = (160, 420), Size = (0.8f, 1.6f) };

    private readonly BattleSaveState saveState;
    private readonly IReadOnlyList<BoosterStoreItemController> items;
    private readonly Shade shadow = new() { IsHitTarget = false, Active = false };
    private readonly Rays shine = new(110, 0.85f) { Active = false };
    /// <summary>
    /// A copy of the bought item's icon, with the same width so that the swap isn't noticed at
    /// either end of the flight.
    /// </summary>
    private readonly Picture icon = new() { Width = BoosterStoreItemController.IconWidth, Active = false };
    private readonly Particles smoke = new(puff), sparks = new(glitter);
    /// <summary>
    /// The item whose own icon is hidden during the flight; null between flights.
    /// </summary>
    private BoosterStoreItemController? flying;

    public AnimationBoosterUIController(BattleSaveState saveState, IReadOnlyList<BoosterStoreItemController> items)
    {
        this.saveState = saveState;
        this.items = items;
        Anchor = Anchor.Fill;
        Children = [shadow, shine, new Widget { Children = [smoke, sparks] }, icon];
    }

    public void AnimationTrigger(BoosterType boosterType, int amount)
    {
        // Without a running item of this type there is no place to start from, so the purchase
        // goes uncelebrated.
        if (items.FirstOrDefault(item => item.BoosterType == boosterType) is not { IsRunning: true } bought)
            return;
        // Must come before the new item is stored and hidden: it shows the former item's icon
        // again and clears the field. If the same booster is bought twice, its icon is shown here
        // and hidden again below.
        Land();
        flying = bought;
        // The middle of the item's icon, as an offset from the middle of this widget. That makes
        // Vector2.Zero the centre of the store for the slides below.
        var home = FromScreen(bought.Icon.ToScreen(bought.Icon.Size / 2)) - Size / 2;
        bought.Icon.Alpha = 0;
        icon.Sprite = bought.Icon.Sprite;
        shadow.Alpha = 0;
        shadow.Active = true;
        foreach (var piece in new Widget[] { icon, shine })
        {
            piece.Active = true;
            piece.Position = home;
            piece.Scale = Vector2.One;
            piece.Rotation = 0;
        }

        Stage.Sound.Play(Sounds.Booster);
        // The steps must fit together: the slide home starts at 0.6 and takes 0.6, so it ends at
        // 1.2, just when Land swaps the copy for the real icon. The shadow's fade, from 1 for 0.2,
        // ends then too.
        this.Sequence()
            .At(0, FlyOut)
            .At(0.2f, Burst)
            .At(0.3f, () => icon.ScaleTo(1.5f, 0.05f))
            .At(0.4f, () => icon.TurnTo(0, 0.8f))
            .At(0.55f, () => icon.ScaleTo(1, 0.6f))
            .At(0.6f, () => FlyBack(home))
            .At(1, () => shadow.FadeTo(0, 0.2f))
            .At(Seconds, Land);
    }

    protected override void OnEnabled() => saveState.EventBoosterPay += AnimationTrigger;

    protected override void OnDisabled()
    {
        saveState.EventBoosterPay -= AnimationTrigger;
        // A store closed in mid-flight would otherwise keep the item's icon invisible.
        Land();
    }

    private void FlyOut()
    {
        shadow.FadeTo(0.85f, 0.2f);
        shine.SlideTo(Vector2.Zero, 0.2f);
        shine.ScaleTo(2, 0.2f);
        shine.TurnTo(180, 0.6f);
        icon.SlideTo(Vector2.Zero, 0.2f);
        icon.ScaleTo(1.5f, 0.2f);
        // Ends at 0.4, when the sequence starts turning the icon back to 0 over 0.8, so it arrives
        // upright at 1.2.
        icon.TurnTo(400, 0.4f);
    }

    private void Burst()
    {
        smoke.Play();
        sparks.Play();
        icon.ScaleTo(1.9f, 0.05f);
    }

    private void FlyBack(Vector2 home)
    {
        shine.ScaleTo(0, 0.2f);
        shine.TurnTo(0, 0.6f);
        shine.SlideTo(home, 0.6f);
        icon.SlideTo(home, 0.6f);
    }

    /// <summary>Ends the flight, early if the next one begins or the store closes.</summary>
    private void Land()
    {
        // Stops the steps of the sequence that are still to come; the pieces' own tweens are
        // stopped one by one below.
        this.KillTweens();
        foreach (var piece in new Widget[] { icon, shine, shadow })
        {
            piece.KillTweens();
            piece.Active = false;
        }

        flying?.Icon.Alpha = 1;
        flying = null;
    }
}
