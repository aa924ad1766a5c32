namespace Tarrowind.SafeArea;

[Flags]
public enum SafeAreaSide
{
    Left = 1,
    Right = 2,
    Top = 4,
    Bottom = 8,
}

/// <summary>
/// Moves these edges of a widget inwards, as far as notches and round corners of the screen reach, when it appears for the first
/// time. What hangs in the widget follows them.
/// </summary>
public sealed class SafeAreaOffset(
    SafeAreaSide sides = SafeAreaSide.Left | SafeAreaSide.Right | SafeAreaSide.Top | SafeAreaSide.Bottom) : Component
{
    protected override void OnCreated()
    {
        var (screen, area) = (Stage.Screen.Size, Stage.Screen.SafeArea);
        var pixelsPerUnit = Object.GetUpwards<Canvas>()?.Factor ?? 1;
        // The same on both sides, so that the middle of the screen stays the middle.
        var beside = MathF.Max(area.X, screen.X - area.Right);
        var widget = (Widget)Object;
        var margins = widget.Margins;
        widget.Margins = new Borders(
            margins.Left + Inset(SafeAreaSide.Left, beside), margins.Top + Inset(SafeAreaSide.Top, screen.Y - area.Top),
            margins.Right + Inset(SafeAreaSide.Right, beside), margins.Bottom + Inset(SafeAreaSide.Bottom, area.Y));

        float Inset(SafeAreaSide side, float pixels) => sides.HasFlag(side) ? pixels / pixelsPerUnit : 0;
    }
}
