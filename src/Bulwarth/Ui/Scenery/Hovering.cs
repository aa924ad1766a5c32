namespace Tarrowind.Bulwarth.UI.Scenery;

/// <summary>Floats up and down around the place where it was put.</summary>
/// <param name="phase">From 0 to 1, so that neighbours do not move as one.</param>
internal sealed class Hovering(float units, float phase) : Component, IUpdate
{
    private const float Seconds = 2.6f;

    private Vector2 place;

    public void Update() => Object.Position = place + new Vector2(0, Stage.Clock.Swing(Seconds, phase) * units);

    protected override void OnCreated() => place = Object.Position;
}
