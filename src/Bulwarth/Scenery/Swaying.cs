using Tarrowind.Engine.Objects;

namespace Tarrowind.Bulwarth.Scenery;

/// <summary>Shifts its weight from one foot to the other.</summary>
internal sealed class Swaying(float degrees, float seconds) : Component, IUpdate
{
    public void Update()
    {
        // Neighbours never sway in step.
        var round = (float)(Stage.Clock.Now / seconds % 1) + Object.Position.X * 0.37f;
        Object.Rotation = MathF.Sin(round * MathF.Tau) * degrees;
    }
}
