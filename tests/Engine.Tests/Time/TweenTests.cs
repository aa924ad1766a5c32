/*
 * Plays tweens on one scene object through a headless host and reads the object's properties after
 * a stretch of game time. Callbacks write into a shared diary, which shows whether they ran and in
 * what order. The test framework builds a new instance for each case, so the object starts out
 * fresh every time.
 */
using Tarrowind.Engine.Time;

namespace Tarrowind.Engine.Tests.Time;

public sealed class TweenTests
{
    private readonly HeadlessHost host = new();
    private readonly List<string> diary = [];
    private readonly SceneObject box;

    public TweenTests() => box = host.Show(new SceneObject());

    [Fact]
    public void Starts_from_where_the_object_is_when_its_turn_comes()
    {
        box.SlideTo(new Vector2(100, 0), 1).After(0.5f).With(Ease.Linear).OnEnd(() => diary.Add("end"));
        // Moves the object while the tween still waits, so the slide must start at 50. After 1
        // second, half of the way from 50 to 100 is done, which gives 75.
        box.Position = new Vector2(50, 0);

        host.Run(0.4f);
        Assert.Equal(50, box.Position.X);
        host.Run(0.6f);
        Assert.Equal(75, box.Position.X, 0.5f);
        host.Run(0.6f);
        Assert.Equal((100, "end"), (box.Position.X, Assert.Single(diary)));
    }

    [Fact]
    public void Killed_or_left_behind_by_its_owner_it_neither_completes_nor_calls_back()
    {
        box.FadeTo(0, 0.2f).OnEnd(() => diary.Add("killed by hand")).Kill();
        box.ScaleTo(2, 0.2f).OnEnd(() => diary.Add("killed with all"));
        box.KillTweens();
        var other = host.Show(new SceneObject());
        other.Later(0.2f, () => diary.Add("owner gone"));
        other.Destroy();

        host.Run(1);

        Assert.Empty(diary);
        Assert.Equal((1, Vector2.One), (box.Alpha, box.Scale));
    }

    [Fact]
    public void Repeats_and_swings_and_runs_on_in_real_time_while_the_game_stands_still()
    {
        // Stops game time, so the slide along Y stays at 0. The one in real time reaches 10 after
        // 1 second and is halfway back, at 5, after 1.5.
        host.Stage.Clock.Scale = 0;
        box.SlideToX(10, 1).With(Ease.Linear).InRealTime().Repeat(swings: true);
        box.SlideToY(10, 1);

        host.Run(1.5f);

        Assert.Equal((5, 0), (MathF.Round(box.Position.X), box.Position.Y));
    }

    [Fact]
    public void A_sequence_plays_its_parts_in_order_and_again_from_their_first_start()
    {
        // One round lasts 1.5 seconds: slide to 0.5, pause to 1, slide to 1.5. At 1.75 the second
        // round is 0.25 seconds in, and X is 5 because it began again from 0, not from 20.
        box.Sequence()
            .Then(box.SlideToX(10, 0.5f).With(Ease.Linear))
            .Meanwhile(box.FadeTo(0.5f, 0.25f))
            .Then(() => diary.Add($"at {box.Position.X}"))
            .Pause(0.5f)
            .Then(box.SlideToX(20, 0.5f).With(Ease.Linear))
            .At(0.1f, () => diary.Add("early"))
            .Repeat(2).OnEnd(() => diary.Add("end"));

        host.Run(0.75f);
        Assert.Equal((10, 0.5f), (box.Position.X, box.Alpha));
        Assert.Equal(["early", "at 10"], diary);
        host.Run(1);
        Assert.Equal(5, box.Position.X, 0.5f);
        host.Run(1.4f);
        Assert.Equal(20, box.Position.X);
        Assert.Equal(["early", "at 10", "early", "at 10", "end"], diary);
    }

    [Fact]
    public void An_endless_one_still_moves_smoothly_after_a_weekend()
    {
        box.SlideToX(10, 10).Repeat();
        // Makes 0.2 real seconds about 200,000 game seconds. A float of that size moves in steps
        // of 1/64, so adding a frame of 1/144 to it would change nothing.
        host.Stage.Clock.Scale = 1_000_000;
        host.Run(0.2f);
        host.Stage.Clock.Scale = 1;

        var before = box.Position.X;
        host.Stage.Frame(1 / 144f);

        Assert.NotEqual(before, box.Position.X);
    }

    [Fact]
    public void Every_ease_goes_from_nothing_to_all_without_a_jump() => Assert.All(Enum.GetValues<Ease>(), static ease =>
    {
        Assert.Equal(0, ease.Apply(0), 0.001f);
        Assert.Equal(1, ease.Apply(1), 0.001f);
        for (var step = 0; step < 1000; step++)
            Assert.Equal(ease.Apply(step / 1000f), ease.Apply((step + 1) / 1000f), 0.05f);
    });
}
