/*
 * Holds a Counter to two promises: it draws the very pixels that a Label draws for the same text
 * and style, and it can count on from frame to frame without leaving garbage. A HeadlessHost shows
 * the widgets and takes the pictures.
 */
using SkiaSharp;

namespace Tarrowind.Engine.Tests.Text;

public class CounterTests
{
    private static readonly TextStyle style = new(30) { OutlineWidth = 2, Drop = 2, Spacing = 1 };

    private readonly HeadlessHost host = new();

    [Fact]
    public void Looks_like_the_same_text_in_a_label()
    {
        var label = new Label("+10475/9") { Style = style };
        host.Show(new Canvas { Children = [label] });
        using var expected = host.Picture();
        var size = label.Size;
        label.Destroy();

        var counter = new Counter(style) { Before = "+", Number = 3, After = "/9" };
        host.Show(new Canvas { Children = [counter] });
        // Going from one digit to five after being shown means that the size must follow the
        // number, too.
        counter.Number = 10475;
        host.NextFrame();
        using var seen = host.Picture();

        Assert.Equal(size.X, counter.Width, 0.1f);
        Assert.Equal(size.Y, counter.Height, 0.1f);
        Assert.True(expected.GetPixelSpan().SequenceEqual(seen.GetPixelSpan()));
    }

    [Fact]
    public void Counting_leaves_nothing_to_collect()
    {
        var counter = new Counter(style);
        host.Show(new Canvas { Children = [counter] });
        using var surface = SKSurface.Create(new SKImageInfo(1334, 750));
        using var painter = new Painter();

        // Surface and painter are made outside the measured action, so that only the twenty frames
        // count.
        Assert.Equal(0, Heap.LeftBy(() =>
        {
            for (counter.Number = 1000; counter.Number < 1020; counter.Number++)
            {
                host.Stage.Frame(0.016f);
                host.Stage.Draw(painter, surface.Canvas, Matrix3x2.Identity);
                host.Stage.EndFrame();
            }
        }));
    }
}
