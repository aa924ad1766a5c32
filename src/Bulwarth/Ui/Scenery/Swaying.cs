namespace Tarrowind.Bulwarth.UI.Scenery;

/// <summary>Shifts its weight from one foot to the other.</summary>
internal sealed class Swaying(float degrees, float seconds) : Component, IUpdate
{
    public void Update() => Object.Rotation = Stage.Clock.Swing(seconds, ahead: Object.Position.X * 0.37f) * degrees;
}
