/*
 * Keeps a pool of flashes, so that one that has faded can serve the next strike. Show places a
 * flash and starts it. From then on its own Update sizes and fades it, and returns it to the pool
 * after 0.3 seconds.
 */
namespace Tarrowind.Bulwarth.Battle.View.Shots;

/// <summary>Shows a flash wherever something strikes.</summary>
public sealed class Impacts : SceneObject
{
    private readonly Pool<Impact> impacts;

    public Impacts() => impacts = new Pool<Impact>(pool => Add(new Impact(pool)));

    public void Show(Vector2 place, SoundId sound, float size)
    {
        var impact = impacts.Take();
        impact.Position = place;
        // Must be set before Begin, which already scales the flash by it.
        impact.Reach = size;
        impact.Begin();
        Stage.Sound.Play(sound);
    }

    private sealed class Impact : SceneObject, IUpdate
    {
        private const float Seconds = 0.3f;

        private readonly Pool<Impact> pool;
        private float age;

        public Impact(Pool<Impact> pool)
        {
            this.pool = pool;
            Add(new Picture(Sprites.Battle.Shots.Hit));
        }

        public float Reach { get; set; }

        public void Begin()
        {
            age = 0;
            Rotation = Stage.Chance.NextSingle() * 45;
            // Applies age 0 at once, so a reused flash doesn't keep the look of its last strike.
            // It starts at half of Reach.
            Update();
        }

        public void Update()
        {
            var part = age / Seconds;
            age += Stage.Clock.Delta;
            // Bursts open at once and dies away slowly.
            Scale = new Vector2(Reach * (part < 0.2f ? 0.5f + part * 3 : 1.1f - (part - 0.2f) * 0.5f));
            // Opaque for the first half, then fading evenly: 0.5 at three quarters.
            Alpha = MathF.Min(1, (1 - part) * 2);
            if (part >= 1)
                pool.Return(this);
        }
    }
}
