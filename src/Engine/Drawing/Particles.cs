/*
 * Simulates and draws the particles of one effect. Play resets the clock; each Update first moves
 * the living particles and then, while emission is on, lets Continue advance the clock and release
 * new ones through Emit. The first count entries of the array are the living ones: Emit appends to
 * them, and Move closes the gaps that the dead leave. Draw changes no particle, so nothing ages
 * without Update.
 */
namespace Tarrowind.Engine.Drawing;

/// <summary>
/// Plays an effect at its position. By default, a looping effect starts when it is shown, and others with <see cref="Play"/>.
/// </summary>
public sealed class Particles(Effect effect) : SceneObject, IUpdate
{
    private readonly Sprite?[] sprites = new Sprite?[effect.Sprites.Length];
    private Particle[] particles = [];
    private int count;
    /// <summary>
    /// Time is negative during the delay, then counts the seconds of the current round; due carries
    /// the fraction of a particle over to the next frame.
    /// </summary>
    private float time, due;
    private bool isEmitting;

    /// <summary>Where particles fly: 90 is up. By default the effect's direction.</summary>
    public float Direction { get; set; } = effect.Direction;

    /// <summary>Starts whenever it is shown, without a call of <see cref="Play"/>.</summary>
    public bool PlaysWhenShown { get; init; } = effect.Loops;

    public Random Chance { get; init; } = Random.Shared;

    /// <summary>Whether particles are in the air, or more are still to come.</summary>
    public bool IsPlaying => isEmitting || count > 0;

    /// <summary>Starts from the beginning. Particles that are already in the air stay there.</summary>
    public void Play()
    {
        isEmitting = true;
        time = -effect.Delay;
        due = 0;
        // Continue releases the first burst only when time rises from below 0, which doesn't
        // happen without a delay.
        if (effect.Delay <= 0)
            Emit(effect.Burst, 0);
    }

    /// <summary>Releases no more particles. Those in the air live to their end.</summary>
    public void Stop() => isEmitting = false;

    public void Update()
    {
        var seconds = Stage.Clock.Delta;
        // Moving comes first, as Emit already gives newborns their age and distance for this
        // frame.
        Move(seconds);
        if (isEmitting)
            Continue(seconds);
    }

    protected override void OnEnabled()
    {
        if (PlaysWhenShown)
            Play();
    }

    protected override void OnDisabled()
    {
        isEmitting = false;
        count = 0;
    }

    protected internal override void Draw(Painter painter)
    {
        var world = painter.World;
        for (var i = 0; i < count; i++)
        {
            ref readonly var particle = ref particles[i];
            if ((sprites[particle.Sprite] ??= Stage.Library.Art.Find(effect.Sprites[particle.Sprite])) is not { } sprite)
                continue;

            var age = particle.Age / particle.Life;
            var size = particle.Size * Over(effect.SizeOverLife, age);
            var width = size * Facing(particle);
            // Applied from left to right: scaled and turned about the sprite's pivot, which the
            // rectangle below puts at 0, then moved into place.
            painter.World = Matrix3x2.CreateScale(width, size) * Matrix3x2.CreateRotation(particle.Turn)
                * Matrix3x2.CreateTranslation(particle.Place) * world;
            painter.Sprite(sprite, new Rect(-sprite.Pivot.X, -sprite.Pivot.Y, sprite.Size.X, sprite.Size.Y),
                particle.Tint * Over(effect.ColorOverLife, age));
        }

        painter.World = world;
    }

    private void Move(float seconds)
    {
        var kept = 0;
        // Exponential, so that two frames of 0.05 s slow a particle as much as one of 0.1 s.
        var held = MathF.Exp(-effect.Drag * seconds);
        for (var i = 0; i < count; i++)
        {
            ref var particle = ref particles[i];
            particle.Age += seconds;
            if (particle.Age >= particle.Life)
                continue;

            particle.Speed *= held;
            particle.Speed += new Vector2(MathF.Sin(particle.Turn) * effect.Sway, effect.Gravity) * seconds;
            particle.Place += particle.Speed * seconds;
            particle.Turn += particle.Spin * seconds;
            // The target index never passes i, so survivors slide down in order without
            // overwriting one not yet visited.
            particles[kept++] = particle;
        }

        count = kept;
    }

    private void Continue(float seconds)
    {
        var before = time;
        time += seconds;
        if (time < 0)
            return;

        if (before < 0)
            Emit(effect.Burst, time);
        // Leaves out the delay and, without looping, what lies beyond Duration. A loop counts that
        // excess now, as its next frame starts from the remainder. At a rate of 20, a frame of 0.1
        // s adds 2, released at ages 0.05 and 0.
        due += effect.Rate * ((effect.Loops ? time : MathF.Min(time, effect.Duration)) - MathF.Max(before, 0));
        // A long frame releases as many particles as several short frames would, and ages them accordingly.
        for (; due >= 1; due--)
            Emit(1, MathF.Min(seconds, (due - 1) / effect.Rate));

        if (time < effect.Duration)
            return;
        if (!effect.Loops)
        {
            isEmitting = false;
            return;
        }

        // With a duration of 2, a time of 2.1 becomes 0.1, and the new round's burst is born that
        // old.
        time -= effect.Duration;
        Emit(effect.Burst, time);
    }

    private void Emit(int born, float age)
    {
        if (count + born > particles.Length)
            Array.Resize(ref particles, Math.Max(count + born, particles.Length * 2));
        for (var i = 0; i < born; i++)
        {
            // With direction 90 and spread 30, the angles run from 75 to 105 degrees.
            var (sin, cos) = MathF.SinCos(Radians(Direction + (Chance.NextSingle() - 0.5f) * effect.Spread));
            var speed = new Vector2(cos, sin) * effect.Speed.Pick(Chance);
            particles[count++] = new Particle
            {
                Sprite = Chance.Next(sprites.Length),
                Place = effect.Area * new Vector2(Chance.NextSingle() - 0.5f, Chance.NextSingle() - 0.5f) + speed * age,
                Speed = speed,
                Turn = Radians(effect.Turn.Pick(Chance)),
                Spin = Radians(effect.Spin.Pick(Chance)),
                Tumble = effect.Tumble.Pick(Chance),
                Size = effect.Size.Pick(Chance),
                Tint = effect.Tints[Chance.Next(effect.Tints.Length)],
                Age = age,
                Life = effect.Life.Pick(Chance),
            };
        }
    }

    /// <summary>The visible fraction of a tumbling particle's width. Never 0, as coins and paper have an edge.</summary>
    private static float Facing(in Particle particle)
    {
        const float Edge = 0.14f;
        // Tumble is in turns per second. A negative result mirrors the sprite.
        var facing = MathF.Cos(particle.Age * particle.Tumble * MathF.Tau);
        return MathF.Abs(facing) < Edge ? MathF.CopySign(Edge, facing) : facing;
    }

    private static float Radians(float degrees) => degrees * (MathF.PI / 180);

    private static float Over(float[] life, float age)
    {
        var (index, part) = Step(life.Length, age);
        return part == 0 ? life[index] : float.Lerp(life[index], life[index + 1], part);
    }

    private static Color Over(Color[] life, float age)
    {
        var (index, part) = Step(life.Length, age);
        return part == 0 ? life[index] : Color.Lerp(life[index], life[index + 1], part);
    }

    private static (int Index, float Part) Step(int steps, float age)
    {
        // Of 3 steps, age 0.75 gives index 1 and part 0.5. At age 1 the part is 0, so Over doesn't
        // read past the end. Particles born older than their life need the clamp.
        var at = Math.Clamp(age, 0, 1) * (steps - 1);
        return ((int)at, at - (int)at);
    }

    private struct Particle
    {
        public int Sprite;
        public Vector2 Place, Speed;
        public float Turn, Spin, Tumble, Size, Age, Life;
        public Color Tint;
    }
}
