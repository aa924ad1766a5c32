namespace Tarrowind.Bulwarth.UI.Scenery;

/// <summary>Floats a little to either side of its position.</summary>
internal sealed class Drifting(float reach, float seconds) : Component, IUpdate
{
    private float home;

    public void Update() =>
        Object.Position = Object.Position with { X = home + Stage.Clock.Swing(seconds, ahead: MathF.Abs(home) * 0.37f) * reach };

    protected override void OnCreated() => home = Object.Position.X;
}
