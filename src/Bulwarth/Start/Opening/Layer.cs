namespace Tarrowind.Bulwarth.Start.Opening;

/// <summary>
/// Things that are equally far away. The view sways slowly around the commandant: what is behind him moves with it, what is
/// before him against it.
/// </summary>
/// <param name="depth">0 for the commandant's own place, 1 for the horizon, below 0 for what is nearer.</param>
internal sealed class Layer(float depth) : SceneObject, IUpdate
{
    private const float Reach = 9, Seconds = 34;

    public void Update() => Position = new Vector2(Stage.Clock.Swing(Seconds) * Reach * depth, 0);
}
