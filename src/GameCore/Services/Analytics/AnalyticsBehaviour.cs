namespace Tarrowind.GameCore.Features.Analytics;

/// <summary>Sends each event to one service per frame, so that no single frame takes long.</summary>
/// <param name="call">Calls one service.</param>
internal sealed class AnalyticsBehaviour(
    IReadOnlyList<AnalyticsService> services, Action<AnalyticsService, Action<AnalyticsService>> call) : Component, IUpdate
{
    private readonly Queue<(Action<AnalyticsService> Send, int Next, long Frame)> underWay = [];

    /// <summary>Sends an event to the first service immediately, and to the others in the frames that follow.</summary>
    public void Send(Action<AnalyticsService> send) => Deliver(send, 0);

    public void Update()
    {
        while (underWay.TryPeek(out var first) && first.Frame < Stage.Clock.Frame)
            DeliverNext();
    }

    /// <summary>Sends all remaining events now, as there may be no more frames.</summary>
    public void Flush()
    {
        while (underWay.Count > 0)
            DeliverNext();
    }

    private void DeliverNext()
    {
        var (send, next, _) = underWay.Dequeue();
        Deliver(send, next);
    }

    private void Deliver(Action<AnalyticsService> send, int index)
    {
        if (index < services.Count)
            call(services[index], send);
        if (index + 1 < services.Count)
            underWay.Enqueue((send, index + 1, Stage.Clock.Frame));
    }
}
