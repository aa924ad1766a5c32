namespace Tarrowind.Bulwarth.City.UI.Controllers.Screens;

/// <summary>A window on the castle that the player defends, over its upgrades.</summary>
/// <param name="paint">What stands in that castle's land, from the middle of the window.</param>
public sealed class CastleView(WorldManagers world, Func<TownLook, Widget[]> paint) : Widget
{
    /// <summary>The player may have moved since the screen was last open.</summary>
    protected override void OnEnabled()
    {
        DestroyChildren();
        var look = new TownLook(world.Battles.Castle);
        Add(new Landscape(look.GateView) { Anchor = Anchor.Fill, Lift = 0.2f });
        foreach (var thing in paint(look))
            Add(thing);
    }
}
