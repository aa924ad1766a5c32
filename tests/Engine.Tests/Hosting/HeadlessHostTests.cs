/*
 * Checks that the headless host's taps, pictures and thread state agree with one another. Patch, a
 * white rectangle measured from the bottom left, counts its clicks, and Broken throws whenever it
 * is drawn. The tests show these widgets, act through the host and read single pixels of the
 * picture.
 */
using SkiaSharp;

namespace Tarrowind.Engine.Tests.Hosting;

public class HeadlessHostTests
{
    [Theory]
    [InlineData(667, 375)]
    [InlineData(1334, 750)]
    [InlineData(2000, 750)]
    public void A_tap_hits_what_the_picture_shows_there_at_every_size(int width, int height)
    {
        var host = new HeadlessHost(size: (width, height));
        var patch = new Patch { Position = new(500, 300), Size = new(40, 20) };
        host.Show(new Canvas { Children = [patch] });

        // Taps are given in the canvas's units whatever the window's size. The patch spans 500 to
        // 540, so 510 hits it and 490 does not. Finding the same point in the picture takes the
        // step and then the window's matrix.
        host.Tap(510, 310);
        host.Tap(490, 310);
        using var picture = host.Picture();

        Assert.Equal(1, patch.Taps);
        var seen = Vector2.Transform(new Vector2(510, 310) * host.Stage.Screen.Step, host.Stage.Screen.FitInto(width, height));
        Assert.Equal(SKColors.White, picture.GetPixel((int)seen.X, (int)seen.Y));
    }

    [Fact]
    public void Something_that_cannot_be_drawn_is_hidden_and_told_once()
    {
        var host = new HeadlessHost { IsForgiving = true };
        var faults = 0;
        host.Stage.Failed += _ => faults++;
        host.Show(new Canvas { Children = [new Broken(), new Patch { Size = new(40, 20) }] });

        // Two pictures are taken because a widget that was not hidden after the first failure
        // would fail again in the second.
        host.Picture().Dispose();
        using var picture = host.Picture();

        Assert.Equal(1, faults);
        Assert.Equal(SKColors.White, picture.GetPixel(10, 740));
    }

    [Fact]
    public void Closed_hosts_restore_the_synchronization_context_that_their_thread_had_before()
    {
        var before = SynchronizationContext.Current;
        var own = new SynchronizationContext();
        SynchronizationContext.SetSynchronizationContext(own);
        var first = new HeadlessHost();
        var second = new HeadlessHost();

        // The hosts close in the order they were opened, not in reverse. Closing the second must
        // not bring back the context of the first, which is closed already.
        first.Close();
        second.NextFrame();
        second.Close();
        var after = SynchronizationContext.Current;
        // Comes before the assertion, so that a failure does not leave the test's own context on
        // the thread.
        SynchronizationContext.SetSynchronizationContext(before);

        Assert.Same(own, after);
    }

    private sealed class Broken : Widget
    {
        protected override void Draw(Painter painter) => throw new InvalidOperationException("There is no paint left.");
    }

    private sealed class Patch : Widget, IPressHandler
    {
        public Patch()
        {
            Anchor = Anchor.BottomLeft;
            IsHitTarget = true;
        }

        public int Taps { get; private set; }

        public void Clicked(PointerEvent pointer) => Taps++;

        protected override void Draw(Painter painter) => painter.Fill(Area, Color.White);
    }
}
