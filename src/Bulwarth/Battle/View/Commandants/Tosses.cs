/*
 * Flies item pictures along an arc from one point to another, with a bounce and a fade for items
 * that are lost. Throw takes a Toss from the pool and Begin resets it, so one object serves many
 * flights. From then on Update derives the whole pose from age, and returns the toss to the pool
 * when its time is up.
 */
namespace Tarrowind.Bulwarth.Battle.View.Commandants;

/// <summary>Items that fly into or out of the commandant's hands.</summary>
public sealed class Tosses : SceneObject
{
    /// <summary>How long an item is in the air.</summary>
    public const float Seconds = 0.24f;

    private readonly Pool<Toss> pool;

    public Tosses() => pool = new Pool<Toss>(own => Add(new Toss(own)));

    /// <param name="isLost">The item is thrown away: it bounces and stays on the ground for a moment.</param>
    public void Throw(InventoryItemType item, Vector2 from, Vector2 to, bool isLost = false) =>
        pool.Take().Begin(ItemViewConfig.Sprite(item), from, to, isLost);

    private sealed class Toss(Pool<Toss> pool) : SceneObject, IUpdate
    {
        private const float Height = 16, Turns = 360, RestSeconds = 0.5f, FadeSeconds = 0.2f;

        private Picture? picture;
        private Vector2 from, to;
        private bool isLost;
        private float age;

        public void Begin(SpriteId item, Vector2 from, Vector2 to, bool isLost)
        {
            (picture ??= Add(new Picture())).Sprite = item;
            this.from = from;
            this.to = to;
            this.isLost = isLost;
            age = 0;
            // Poses the toss at its start at once. A reused one would otherwise still have the
            // place and alpha of its last flight.
            Update();
        }

        public void Update()
        {
            var part = MathF.Min(age / Seconds, 1);
            var rest = MathF.Max(0, age - Seconds);
            // The arc is 0 at both ends and 16 at part 0.5. In flight rest is 0, which silences
            // the bounce; after landing only the bounce is left, below 0.4 * 16 = 6.4 and dying
            // away.
            var lift = Height * (4 * part * (1 - part) + 0.4f * MathF.Abs(MathF.Sin(rest * 20)) * MathF.Exp(rest * -9));
            Position = Vector2.Lerp(from, to, part) + new Vector2(0, lift);
            Rotation = Turns * part * MathF.Sign(from.X - to.X);
            Scale = new Vector2(0.55f + 0.15f * MathF.Sin(part * MathF.PI));
            // Opaque until rest is 0.3, then fades to 0 at 0.5.
            Alpha = Math.Clamp((RestSeconds - rest) / FadeSeconds, 0, 1);
            if (part >= 1 && (!isLost || rest >= RestSeconds))
                pool.Return(this);
            age += Stage.Clock.Delta;
        }
    }
}
