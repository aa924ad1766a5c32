using Sources.City.UI.Controllers;

namespace Tarrowind.Bulwarth.City.UI.Controllers.Screens;

/// <summary>Trains the defenders that the player has met.</summary>
public sealed class BarracksScreen : UpgradesScreen
{
    private readonly SwitchActiveUpgradeItemController[] places;

    public BarracksScreen(WorldManagers world) : this(world,
    [
        Place(UpgradeType.Archer, UpgradeType.ArcherProbabilityCriticalHitLvl),
        Place(UpgradeType.Thrower, UpgradeType.ThrowerProbabilityCriticalHitLvl),
        Place(UpgradeType.Magician, UpgradeType.MagicianProbabilityCriticalHitLvl),
        Place(UpgradeType.AllUnitUpgradesProbabilityCriticalHitLvl),
    ])
    {
    }

    private BarracksScreen(WorldManagers world, SwitchActiveUpgradeItemController[] places)
        : base(world, Texts.CityBarracks, places) => this.places = places;

    public override ScreenType Type => ScreenType.Barracks;

    public override void Show()
    {
        foreach (var place in places)
            place.Open(Shop);
        base.Show();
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
