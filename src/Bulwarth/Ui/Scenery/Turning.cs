namespace Tarrowind.Bulwarth.UI.Scenery;

/// <summary>Turns its object at a steady speed.</summary>
internal sealed class Turning(float degreesPerSecond) : Component, IUpdate
{
    public void Update() => Object.Rotation = Stage.Clock.Phase(360 / degreesPerSecond) * 360;
}
