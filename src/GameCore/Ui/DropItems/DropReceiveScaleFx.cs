namespace Tarrowind.GameCore.Features.DropItemSystem.Fx;

/// <summary>
/// Makes a counter pulse whenever an item arrives. Add it to the widget that has the <see cref="DropItemReceiver"/>.
/// </summary>
public sealed class DropReceiveScaleFx : Component
{
    private const float Larger = 1.1f, Seconds = 0.2f;

    private Vector2 startScale;

    protected override void OnFirstFrame()
    {
        startScale = Object.Scale;
        if (Object.Get<DropItemReceiver>() is { } receiver)
            receiver.OnItemDelivered += Pulse;
    }

    private void Pulse()
    {
        this.KillTweens();
        this.Change(() => Object.Scale, value => Object.Scale = value, startScale * Larger, Seconds / 2)
            .OnEnd(() => this.Change(() => Object.Scale, value => Object.Scale = value, startScale, Seconds / 2));
    }
}
