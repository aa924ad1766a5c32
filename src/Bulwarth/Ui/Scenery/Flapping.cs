/*
 * Sets its object's scale from the stage clock at each update, so a scale set elsewhere doesn't
 * last.
 */
namespace Tarrowind.Bulwarth.UI.Scenery;

/// <summary>Beats its wings a few times, then glides.</summary>
internal sealed class Flapping(float phase) : Component, IUpdate
{
    private const float Seconds = 3.2f, Beats = 9, BeatingPart = 0.55f;

    public void Update()
    {
        var part = Stage.Clock.Phase(Seconds, phase);
        // Floor(9 * 0.55) = 4 whole beats, so the cosine ends at 1, where gliding holds it.
        var wings = part < BeatingPart ? MathF.Cos(part / BeatingPart * MathF.Floor(Beats * BeatingPart) * MathF.Tau) : 1;
        Object.Scale = new Vector2(1, 0.7f + 0.3f * wings);
    }
}
