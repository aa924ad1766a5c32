namespace Tarrowind.Engine.Input;

/// <summary>The order in which keys move the focus: every control that a pointer can reach, in drawing order.</summary>
internal static class FocusOrder
{
    /// <param name="root">Holds everything that can be seen.</param>
    /// <param name="from">Has the focus now.</param>
    /// <param name="step">1 to the next one, -1 back.</param>
    public static Control? Next(SceneObject root, IFocusable? from, int step)
    {
        var reachable = root.All<Control>().Where(control => control.IsInteractable && IsInReach(root, control)).ToList();
        if (reachable.Count == 0)
            return null;
        var at = reachable.FindIndex(control => control == from);
        return reachable[at < 0 ? step > 0 ? 0 : ^1 : (at + step + reachable.Count) % reachable.Count];
    }

    public static bool IsInReach(SceneObject root, Widget widget)
    {
        if (HitTest.At(root, widget.ToScreen(widget.Size / 2))?.IsWithin(widget) == true)
            return true;
        // What is only scrolled away comes into sight when it gets the focus.
        return widget.Parent?.GetUpwards<ScrollView>() is { } view && !view.Shows(widget) && IsInReach(root, view);
    }
}
