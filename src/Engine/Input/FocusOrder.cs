namespace Tarrowind.Engine.Input;

/// <summary>Finds the control to which a key moves the focus: in drawing order, skipping disabled and covered ones.</summary>
internal static class FocusOrder
{
    /// <param name="root">The stage's root.</param>
    /// <param name="from">What has the focus now.</param>
    /// <param name="step">1 for the next one, -1 for the previous one.</param>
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
        // A control that is only scrolled away is scrolled into view when it gets the focus.
        return widget.Parent?.GetUpwards<ScrollView>() is { } view && !view.Shows(widget) && IsInReach(root, view);
    }
}
