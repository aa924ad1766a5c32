namespace Tarrowind.Bulwarth.UI.Scenery;

/// <summary>A house that the player can go into.</summary>
internal sealed class Entrance(Action enter) : Component, IPressed
{
    public void Clicked(PointerEvent pointer)
    {
        // Whoever taps twice in haste is inside already.
        if (!pointer.IsStray)
            enter();
    }
}
