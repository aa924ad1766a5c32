namespace Tarrowind.Bulwarth.Battle.View.Signs;

/// <summary>Squashes and stretches its object for a moment, for instance when it is tapped.</summary>
public sealed class Hop : Component, IUpdate
{
    private const float Seconds = 0.42f, Reach = 0.16f;

    private float left, reach;

    /// <param name="strength">1 is the response to a tap.</param>
    public void Play(float strength = 1)
    {
        left = Seconds;
        reach = Reach * strength;
    }

    public void Update()
    {
        if (left <= 0)
            return;

        left = MathF.Max(0, left - Stage.Clock.Delta);
        var calm = left / Seconds;
        var stretch = -reach * calm * MathF.Sin((1 - calm) * MathF.Tau * 1.5f);
        Object.Scale = new Vector2(1 - stretch * 0.7f, 1 + stretch);
    }
}
