namespace Tarrowind.Bulwarth.UI.Scenery;

/// <summary>A house that the player can go into.</summary>
internal sealed class Entrance(Action enter) : Component, IPressed
{
    public void Clicked(PointerEvent pointer)
    {
        // The second tap of a double click must not open it again.
        if (!pointer.IsStray)
            enter();
    }
}
