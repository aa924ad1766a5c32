namespace Tarrowind.Bulwarth.UI.Scenery;

/// <summary>Grows and vanishes again and again.</summary>
/// <param name="phase">From 0 to 1, so that neighbours take turns.</param>
internal sealed class Twinkling(float phase) : Component, IUpdate
{
    private const float Seconds = 2.2f;

    /// <summary>A glint on something shiny.</summary>
    public static Picture Spark(float x, float y, float size, float phase) =>
        new Picture(Sprites.Room.Spark) { Width = size, Components = [new Twinkling(phase)] }.At(x, y);

    public void Update() => Object.Scale = new Vector2(0.55f + 0.45f * Stage.Clock.Swing(Seconds, phase));
}
