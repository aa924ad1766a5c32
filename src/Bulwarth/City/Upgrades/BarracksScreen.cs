/*
 * Lists defender upgrades in rows, where an upgrade of a kind shares its row with that kind's
 * critical hit chance. Show lets each row choose what it displays, then the base class refreshes
 * and opens the screen. Later refreshes go through UpdateViews, which also updates the marks on
 * the rows' switches.
 */
using Sources.City.UI.Controllers;

namespace Tarrowind.Bulwarth.City.UI.Controllers.Screens;

/// <summary>Sells upgrades for the kinds of defenders that the player has unlocked.</summary>
public sealed class BarracksScreen : UpgradesScreen
{
    /// <summary>The button to the store draws attention only once the player has won more waves than this.</summary>
    private const int QuietWaves = 3;

    private readonly SwitchActiveUpgradeItemController[] places;
    private readonly Picture cart;

    public BarracksScreen(WorldManagers world) : this(world,
    [
        Place(UpgradeType.Archer, UpgradeType.ArcherProbabilityCriticalHitLvl),
        Place(UpgradeType.Thrower, UpgradeType.ThrowerProbabilityCriticalHitLvl),
        Place(UpgradeType.Magician, UpgradeType.MagicianProbabilityCriticalHitLvl),
        Place(UpgradeType.AllUnitUpgradesProbabilityCriticalHitLvl),
    ])
    {
    }

    /// <summary>
    /// Takes the rows as a parameter because both the base constructor and the field need the same
    /// ones.
    /// </summary>
    private BarracksScreen(WorldManagers world, SwitchActiveUpgradeItemController[] places)
        : base(world, Texts.CityBarracks, places)
    {
        this.places = places;
        Purse.Add(new Widget { FlexibleWidth = 1 });
        cart = Purse.Add(new Button(Texts.BarracksShop, this.GoToStore)
        {
            Look = ButtonLook.Neutral, Icon = Sprites.Icons.Cart, Height = Theme.SmallButton,
        }).Picture;
    }

    public override ScreenType Type => ScreenType.Barracks;

    public override void Show()
    {
        // Before base.Show, which calls UpdateViews, so the rows have already picked their upgrade
        // by then.
        foreach (var place in places)
            place.Open(Shop);
        base.Show();
        // The swinging repeats, so the one from an earlier visit has to end first, and the angle
        // it stopped at is reset.
        cart.KillTweens();
        cart.Rotation = 0;
        // At level 3 the cart is still; from 4 on it swings.
        if (Player.Battles.Level > QuietWaves)
            cart.TurnTo(14, 0.5f).With(Ease.InOutSine).Repeat(swings: true);
    }

    public override void UpdateViews()
    {
        base.UpdateViews();
        foreach (var place in places)
            place.UpdateViews(Shop);
    }

    private static SwitchActiveUpgradeItemController Place(params UpgradeType[] upgrades) =>
        new([.. upgrades.Select(static upgrade => new UpgradeItemController(upgrade))]);
}
