/*
 * Searches the tree depth first, later siblings before earlier ones and children before their
 * parent, and returns the first match.
 */
namespace Tarrowind.Engine.Interface;

/// <summary>Finds what a pointer touches: the frontmost hit target at that point, as last drawn.</summary>
public static class HitTest
{
    public static SceneObject? At(SceneObject root, Vector2 screen)
    {
        if (!root.Active)
            return null;

        var widget = root as Widget;
        if (widget is { IsHitTestVisible: false })
            return null;

        var local = Vector2.Zero;
        var isInside = false;
        // If the transform can't be inverted, as with zero scale, isInside stays false, and a
        // clipping widget rules out its whole subtree.
        if (widget is { IsHitTarget: true } or { Clips: true } && Matrix3x2.Invert(root.World, out var inverse))
        {
            local = Vector2.Transform(screen, inverse);
            isInside = Rect.Of(root.PlacedExtent).Contains(local);
        }

        if (widget is { Clips: true } && !isInside)
            return null;
        for (var i = root.Children.Count - 1; i >= 0; i--)
            if (At(root.Children[i], screen) is { } hit)
                return hit;
        // HitShape's answer replaces the rectangle test, but a clipping widget has already
        // rejected points outside its rectangle.
        return widget is { IsHitTarget: true } && (widget.HitShape?.Invoke(local) ?? isInside) ? root : null;
    }
}
