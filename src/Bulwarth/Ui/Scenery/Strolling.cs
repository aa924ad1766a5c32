namespace Tarrowind.Bulwarth.UI.Scenery;

/// <summary>Walks to a place and back again, with a rest at either end. The picture must face that place at first.</summary>
/// <param name="x">How far it walks to the right.</param>
/// <param name="y">How far it walks upwards.</param>
/// <param name="seconds">Duration of each way, including one rest.</param>
/// <param name="steps">Steps on each way. Every step is a little hop.</param>
internal sealed class Strolling(float x, float y, float seconds, int steps) : Component, IUpdate
{
    /// <summary>The fraction of the time spent resting; the tilt in degrees; the height of a hop in units.</summary>
    private const float Rest = 0.45f, Lean = 5, Height = 1.6f;

    private Vector2 home;
    private bool beginsMirrored;

    public void Update()
    {
        var round = 2 * Stage.Clock.Phase(2 * seconds, home.X * 0.185f);
        var way = Math.Clamp((round % 1 - Rest) / (1 - Rest), 0, 1);
        var stride = way * steps * MathF.PI;
        var away = round < 1 ? way : 1 - way;
        Object.Position = home + new Vector2(x * away, y * away + MathF.Abs(MathF.Sin(stride)) * Height);
        Object.Rotation = MathF.Sin(stride) * Lean;
        if (way > 0)
            ((Picture)Object).Mirrored = beginsMirrored != round >= 1;
    }

    protected override void OnCreated()
    {
        home = Object.Position;
        beginsMirrored = ((Picture)Object).Mirrored;
    }
}
