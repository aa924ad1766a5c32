/*
 * Combines the battle button with two hints that are refreshed in different ways. The boss look is
 * set by Show, on enabling and whenever a castle is chosen, while the pulse asks its condition
 * again through a callback that reads the buildings' counters.
 */
namespace Tarrowind.Bulwarth.City.UI.Controllers;

/// <summary>The city's battle button: red and horned before a boss, and pulsing while no upgrade is affordable.</summary>
public sealed class ToBattleButtonController : Widget
{
    private const float PulseSeconds = 4;

    private readonly WorldManagers world;
    private readonly IReadOnlyList<BuildingWithCounter> buildings;
    private readonly Picture horns = new(Sprites.BattleButton.Horns) { StandsOnOrigin = true, Floating = true };

    public ToBattleButtonController(WorldManagers world, IReadOnlyList<BuildingWithCounter> buildings, Action toBattle)
    {
        this.world = world;
        this.buildings = buildings;
        Children = [horns, Button = new BattleButton(toBattle)];
        AddComponent(new Pulsing(PulseSeconds, () => !HasAvailableUpgrades) { Scale = 1.08f, Seconds = 0.8f });
    }

    public BattleButton Button { get; }

    /// <summary>
    /// One building with a counter above 0 is enough to stop the pulse; an empty list counts as no
    /// upgrade, so the button pulses.
    /// </summary>
    private bool HasAvailableUpgrades => buildings.Any(static building => building.UpgradesCount > 0);

    protected override void OnEnabled()
    {
        world.Battles.CastleChosen += Show;
        Show(world.Battles);
    }

    protected override void OnDisabled() => world.Battles.CastleChosen -= Show;

    private void Show(BattleSaveState battles)
    {
        // Must be set before the look, which is read from horns.Active so that horns and red color
        // can't disagree.
        horns.Active = world.Config.IsBossWave(battles.NextWave(world.Config));
        Button.Look = horns.Active ? ButtonLook.Danger : ButtonLook.Go;
    }
}
