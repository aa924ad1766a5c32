namespace Tarrowind.Bulwarth.UI.Scenery;

/// <summary>Turns its object for ever, as the wind does with the sails of a mill.</summary>
internal sealed class Turning(float degreesPerSecond) : Component, IUpdate
{
    public void Update() => Object.Rotation = Stage.Clock.Round(360 / degreesPerSecond) * 360;
}
