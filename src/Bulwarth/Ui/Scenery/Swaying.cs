namespace Tarrowind.Bulwarth.UI.Scenery;

/// <summary>Leans to one side and then to the other, again and again.</summary>
internal sealed class Swaying(float degrees, float seconds) : Component, IUpdate
{
    public void Update() => Object.Rotation = Stage.Clock.Swing(seconds, ahead: Object.Position.X * 0.37f) * degrees;
}
