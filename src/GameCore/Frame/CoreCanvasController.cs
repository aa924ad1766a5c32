namespace Tarrowind.GameCore;

/// <summary>The framework's layers in front of every scene, listed from back to front.</summary>
public sealed class CoreCanvasController : Canvas
{
    public CoreCanvasController() =>
        Children = [ScreensRoot, DropItemSystemsRoot, AlertsRoot, NotificationController, new FocusRing()];

    public Widget ScreensRoot { get; } = new() { Name = "Screens", Anchor = Anchor.Fill };

    public Widget DropItemSystemsRoot { get; } = new() { Name = "Drops", Anchor = Anchor.Fill };

    public Widget AlertsRoot { get; } = new() { Name = "Alerts", Anchor = Anchor.Fill };

    public NotificationController NotificationController { get; } = new();
}
