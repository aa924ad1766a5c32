using System.Numerics;
using Tarrowind.Engine.Objects;

namespace Tarrowind.Engine.Interface;

/// <summary>Finds what a pointer touches: the foremost object that takes hits there.</summary>
public static class HitTest
{
    public static SceneObject? At(SceneObject root, Vector2 screen)
    {
        if (!root.Active)
            return null;

        var widget = root as Widget;
        if (widget is { BlocksInput: false })
            return null;
        var isInside = widget != null && widget.Area.Contains(root.FromScreen(screen));
        if (widget is { Clips: true } && !isInside)
            return null;

        for (var i = root.Children.Count - 1; i >= 0; i--)
            if (At(root.Children[i], screen) is { } hit)
                return hit;
        if (widget is not { TakesHits: true })
            return null;
        return (widget.HitShape?.Invoke(root.FromScreen(screen)) ?? isInside) ? root : null;
    }
}
