/*
 * Tests particle effects by running the host for a set time and looking for red dots. Emitters
 * stand at (100, 100), and where Direction and Spread are 0 the dots fly to the right along y =
 * 100, so a dot's place tells its age. Show adds an emitter with a seeded Random, and Seen draws a
 * new frame and reads one point of that row.
 */
using static Tarrowind.Engine.Tests.Drawing.ArtFolder;

namespace Tarrowind.Engine.Tests.Drawing;

public sealed class ParticlesTests : IDisposable
{
    private static readonly SpriteId dot = new("dot");

    private readonly ArtFolder art =
        new(files: ("dot", File("viewBox='-2 -2 4 4'", "<rect x='-2' y='-2' width='4' height='4' fill='red'/>")));

    public void Dispose() => art.Dispose();

    [Fact]
    public void Waits_shoots_flies_and_ends()
    {
        // Without Loops the effect waits for Play. The dots appear after 0.5 s, are 10 units along
        // at 1 s, and are gone 1 s after they appeared.
        var shot = Show(new Effect(dot) { Delay = 0.5f, Burst = 3, Life = 1, Speed = 20, Direction = 0, Spread = 0 });
        Assert.False(shot.IsPlaying);

        shot.Play();
        art.Host.Run(0.4f);
        Assert.Equal((true, "empty"), (shot.IsPlaying, Seen(100)));

        art.Host.Run(0.6f);
        Assert.Equal((true, "empty", "red"), (shot.IsPlaying, Seen(100), Seen(110)));

        art.Host.Run(1);
        Assert.Equal((false, "empty"), (shot.IsPlaying, Seen(120)));
    }

    [Theory]
    [InlineData(1 / 60f)]
    [InlineData(0.1f)]
    public void As_many_come_in_long_frames_as_in_short_ones(float frame)
    {
        var seen = new List<float>();
        // Ten dots a second at speed 100 leave one about every 10 units, and with a life of 2 s
        // none ends during the test. The duration is much shorter than the run, so the effect
        // starts over several times, and dots lost at a restart would lower the count.
        var stream = Show(new Effect(dot)
        {
            Rate = 10, Loops = true, Duration = 0.35f, Life = 2, Speed = 100, Direction = 0, Spread = 0,
        });
        for (var time = 0f; time < 1.55f; time += frame)
            art.Host.Stage.Frame(frame);

        using var shot = art.Draw();
        // Counts the stretches of 10 units that have red in them. About 1.55 s at 10 a second
        // gives 15 or 16, and the range leaves room for the last frame.
        for (var x = 100; x < 300; x += 10)
            if (Enumerable.Range(0, 10).Any(i => shot.At(x + i, 100) == "red"))
                seen.Add(x);

        Assert.True(stream.IsPlaying);
        Assert.InRange(seen.Count, 15, 17);
    }

    [Fact]
    public void One_that_loops_begins_when_shown_and_after_a_stop_lives_to_its_end()
    {
        var smoke = Show(new Effect(dot) { Rate = 20, Loops = true, Duration = 0.1f, Life = 0.5f });
        art.Host.Run(3);
        Assert.Equal("red", Seen(100));

        // No new dots come after this, but those in flight live up to 0.5 s more. So it still
        // plays after 0.3 s and has ended after 0.6 s.
        smoke.Stop();
        art.Host.Run(0.3f);
        Assert.Equal((true, "red"), (smoke.IsPlaying, Seen(100)));
        art.Host.Run(0.3f);
        Assert.Equal((false, "empty"), (smoke.IsPlaying, Seen(100)));

        smoke.Active = false;
        // Being shown again starts a looping effect without a call to Play, even after a Stop.
        smoke.Active = true;
        art.Host.Run(0.2f);
        Assert.Equal("red", Seen(100));
    }

    [Fact]
    public void The_same_chance_makes_the_same_picture()
    {
        var effect = new Effect(dot) { Burst = 30, Life = (1, 3), Speed = (10, 200), Size = (0.5f, 2), Gravity = -50 };
        Assert.Equal(Picture(7), Picture(7));
        Assert.NotEqual(Picture(7), Picture(8));

        string Picture(int seed)
        {
            var burst = Show(effect, new Random(seed));
            burst.Play();
            art.Host.Run(0.5f);
            using var shot = art.Draw();
            burst.Destroy();
            // Turns the frame into text: 80 columns 3 units apart and 50 rows 4 units apart, with
            // an x where a dot is seen.
            return string.Concat(Enumerable.Range(0, 4000).Select(i => shot.At(i % 80 * 3, i / 80 * 4) == "red" ? 'x' : ' '));
        }
    }

    [Fact]
    public void Steady_frames_leave_nothing_to_collect()
    {
        Show(new Effect(dot)
        {
            Rate = 100, Loops = true, Life = (0.5f, 1), Speed = (10, 50),
            ColorOverLife = [Color.White, Color.Hex(0x804020), Color.Clear],
        });
        var painter = new Painter();
        using var target = new SkiaSharp.SKBitmap(100, 100);
        using var canvas = new SkiaSharp.SKCanvas(target);
        // Warms up for over 6 s of frames, while dots live 1 s at most, so the number of dots has
        // settled before memory is measured. The painter and the bitmap are made before that too,
        // so they don't count.
        Play(400);

        Assert.Equal(0, Heap.LeftBy(() => Play(50)));

        void Play(int frames)
        {
            for (; frames > 0; frames--)
            {
                art.Host.Stage.Frame(1 / 60f);
                art.Host.Stage.Draw(painter, canvas, System.Numerics.Matrix3x2.Identity);
                art.Host.Stage.EndFrame();
            }
        }
    }

    private Particles Show(Effect effect, Random? chance = null) =>
        art.Canvas.Add(new Particles(effect) { Position = new(100, 100), Chance = chance ?? new Random(1) });

    private string Seen(float x)
    {
        using var shot = art.Draw();
        return shot.At(x, 100);
    }
}
