namespace Tarrowind.Bulwarth.Battle.View.Towers;

/// <summary>The moving parts and the noise of a tower's repair.</summary>
public sealed class Scaffold : SceneObject, IUpdate, IFreezable
{
    /// <summary>Duration of a hammer stroke, the same as in the sound.</summary>
    private const float StrokeSeconds = 0.3f;

    private readonly Picture hammer = new(Sprites.Battle.Towers.Hammer)
    {
        StandsOnOrigin = true, Position = new Vector2(-18, -8),
    };

    private readonly Picture bucket = new(Sprites.Battle.Towers.Bucket) { StandsOnOrigin = true, Position = new Vector2(9, 30) };
    private readonly Noise noise = new(Sounds.Repair);

    public Scaffold()
    {
        Add(bucket);
        Add(hammer);
        AddComponent(noise);
    }

    public bool IsFrozen
    {
        set => noise.Enabled = !value;
    }

    public void Update()
    {
        if (!noise.Enabled)
            return;

        var stroke = Stage.Clock.Phase(StrokeSeconds);
        // Slowly up, quickly down.
        hammer.Rotation = 35 * (stroke < 0.7f ? stroke / 0.7f : (1 - stroke) / 0.3f) - 15;
        bucket.Rotation = 7 * Stage.Clock.Swing(seconds: 2);
    }
}
