namespace Tarrowind.GameCore.Ui.Fragments;

/// <summary>Whatever carries it, its title for instance, pushes the page aside when it is dragged.</summary>
internal sealed class FragmentGrip(Fragment fragment) : Component, IDragHandler
{
    void IDragHandler.Dragged(PointerEvent pointer) => fragment.OnDrag(Way(pointer));

    void IDragHandler.DragEnded(PointerEvent pointer) => fragment.OnEndDrag(Way(pointer));

    /// <summary>To the right since the press, in units of the page.</summary>
    private float Way(PointerEvent pointer) => fragment.FromScreen(pointer.Position).X - fragment.FromScreen(pointer.PressedAt).X;
}
