namespace Tarrowind.Bulwarth.City.UI.Controllers;

/// <summary>The city's battle button: red and horned before a boss, and pulsing once there is nothing left to buy.</summary>
public sealed class ToBattleButtonController : Widget
{
    private const float PulseSeconds = 4;

    private readonly IReadOnlyList<BuildingWithCounter> buildings;

    public ToBattleButtonController(WorldManagers world, IReadOnlyList<BuildingWithCounter> buildings, Action toBattle)
    {
        this.buildings = buildings;
        var isBoss = world.Config.IsBossWave(world.Battles.Wave);
        Children =
        [
            new Picture(Sprites.BattleButton.Horns) { StandsOnOrigin = true, Floating = true, Active = isBoss },
            Button = new BattleButton(toBattle) { Look = isBoss ? ButtonLook.Danger : ButtonLook.Go },
        ];
        AddComponent(new Pulsing(PulseSeconds, () => !HasAvailableUpgrades) { Scale = 1.08f, Seconds = 0.8f });
    }

    public BattleButton Button { get; }

    private bool HasAvailableUpgrades => buildings.Any(static building => building.UpgradesCount > 0);
}
