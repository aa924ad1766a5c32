namespace Tarrowind.Bulwarth.UI.Scenery;

/// <summary>Crosses the sky again and again, from beyond one edge of a very wide window to beyond the other.</summary>
internal sealed class Passing(float unitsPerSecond) : Component, IUpdate
{
    private const float Left = -420, Right = 1090;

    public void Update()
    {
        var x = Object.Position.X + unitsPerSecond * Stage.Clock.Delta;
        Object.Position = new Vector2(x > Right ? Left : x < Left ? Right : x, Object.Position.Y);
    }
}
