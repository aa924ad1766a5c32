namespace Tarrowind.Bulwarth.City.UI.Controllers.Screens;

/// <summary>A view of the player's castle, above its upgrades.</summary>
/// <param name="paint">Creates what stands in the landscape, positioned relative to the middle of the view.</param>
public sealed class CastleView(WorldManagers world, Func<TownLook, Widget[]> paint) : Widget
{
    /// <summary>Repainted whenever it's shown, as the player may have moved to another castle.</summary>
    protected override void OnEnabled()
    {
        DestroyChildren();
        var look = new TownLook(world.Battles.Castle);
        Add(new Landscape(look.GateView) { Anchor = Anchor.Fill, Lift = 0.2f });
        foreach (var thing in paint(look))
            Add(thing);
    }
}
