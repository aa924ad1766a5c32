namespace Tarrowind.GameCore.Ui.Kit;

/// <summary>
/// Draws a frame around the control that has the keyboard focus. Add only one, in front of everything. Text fields have a
/// frame of their own.
/// </summary>
public sealed class FocusRing : Widget, IBeforeLayout
{
    private readonly Picture ring = new(Sprites.Kit.Focus) { Anchor = Anchor.BottomLeft, Active = false };

    public FocusRing()
    {
        Anchor = Anchor.Fill;
        Add(ring);
    }

    void IBeforeLayout.BeforeLayout()
    {
        ring.Active = Stage.Input is { Focus: Widget and not TextField, IsFocusCovered: false };
        if (Stage.Input.Focus is not Widget focused || !ring.Active)
            return;
        ring.Position = FromScreen(focused.ToScreen(Vector2.Zero));
        ring.Size = FromScreen(focused.ToScreen(focused.Size)) - ring.Position;
    }
}
