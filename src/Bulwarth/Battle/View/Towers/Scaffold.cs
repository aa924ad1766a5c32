using System.Numerics;
using Tarrowind.Content;
using Tarrowind.Engine.Drawing;
using Tarrowind.Engine.Objects;

namespace Tarrowind.Bulwarth.Battle.View.Towers;

/// <summary>What moves and can be heard while a tower is repaired.</summary>
public sealed class Scaffold : SceneObject, IUpdate
{
    /// <summary>As fast as its sound.</summary>
    private const float StrokesPerSecond = 3.3f;

    private readonly Picture hammer = new(Sprites.Battle.Towers.Hammer) { StandsOnOrigin = true, Position = new Vector2(-18, -8) };
    private readonly Picture bucket = new(Sprites.Battle.Towers.Bucket) { StandsOnOrigin = true, Position = new Vector2(9, 30) };
    private IDisposable? noise;

    public Scaffold()
    {
        Add(bucket);
        Add(hammer);
    }

    public void Update()
    {
        var time = (float)(Stage.Clock.Now % 60);
        var stroke = time * StrokesPerSecond % 1;
        // Slowly up, quickly down.
        hammer.Rotation = 35 * (stroke < 0.7f ? stroke / 0.7f : (1 - stroke) / 0.3f) - 15;
        bucket.Rotation = 7 * MathF.Sin(time * MathF.PI);
    }

    protected override void OnEnabled() => noise = Stage.Sound.Loop(Sounds.Repair);

    protected override void OnDisabled() => noise?.Dispose();
}
