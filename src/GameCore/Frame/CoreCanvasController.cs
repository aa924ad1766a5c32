using Tarrowind.Engine.Interface;
using Tarrowind.GameCore.Ui.Notifications;

namespace Tarrowind.GameCore;

/// <summary>What the framework shows in front of every scene. What is in front here is in front there.</summary>
public sealed class CoreCanvasController : Canvas
{
    public CoreCanvasController() => Children = [AlertsRoot, NotificationController];

    public Widget AlertsRoot { get; } = new() { Name = "Alerts", Anchor = Anchor.Fill };

    public NotificationController NotificationController { get; } = new();
}
