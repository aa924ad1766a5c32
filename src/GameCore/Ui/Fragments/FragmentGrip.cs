namespace Tarrowind.GameCore.Ui.Fragments;

/// <summary>Add this to a widget, such as the title, to let the player drag the page aside by it.</summary>
internal sealed class FragmentGrip(Fragment fragment) : Component, IDragHandler
{
    void IDragHandler.Dragged(PointerEvent pointer) => fragment.OnDrag(Way(pointer));

    void IDragHandler.DragEnded(PointerEvent pointer) => fragment.OnEndDrag(Way(pointer));

    /// <summary>Distance dragged to the right, in page units.</summary>
    private float Way(PointerEvent pointer) => fragment.FromScreen(pointer.Position).X - fragment.FromScreen(pointer.PressedAt).X;
}
