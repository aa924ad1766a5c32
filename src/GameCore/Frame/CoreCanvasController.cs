namespace Tarrowind.GameCore;

/// <summary>What the framework shows in front of every scene. What is in front here is in front there.</summary>
public sealed class CoreCanvasController : Canvas
{
    public CoreCanvasController() =>
        Children = [ScreensRoot, DropItemSystemsRoot, AlertsRoot, NotificationController, new FocusRing()];

    public Widget ScreensRoot { get; } = new() { Name = "Screens", Anchor = Anchor.Fill };

    public Widget DropItemSystemsRoot { get; } = new() { Name = "Drops", Anchor = Anchor.Fill };

    public Widget AlertsRoot { get; } = new() { Name = "Alerts", Anchor = Anchor.Fill };

    public NotificationController NotificationController { get; } = new();
}
