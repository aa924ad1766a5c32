namespace Tarrowind.Bulwarth.UI.Scenery;

/// <summary>Light that turns slowly behind something precious and fades towards its rim.</summary>
public sealed class Rays : Widget
{
    private const float DegreesPerSecond = 9;

    /// <param name="strength">From 0, invisible, to 1, pure white.</param>
    public Rays(float diameter, float strength)
    {
        Size = new Vector2(diameter);
        Add(new Picture(Sprites.Room.Rays) { Width = diameter, Alpha = strength, Components = [new Turning(DegreesPerSecond)] });
    }
}
