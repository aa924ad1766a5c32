using System.Diagnostics;
using System.Numerics;
using SkiaSharp;
using Tarrowind.Content;
using Tarrowind.Engine.Drawing;
using Tarrowind.Engine.Hosting;
using Tarrowind.Engine.Interface;
using Tarrowind.Engine.Text;
using Tarrowind.GameCore.Ui.Kit;

namespace Tarrowind.Bench;

/// <summary>Whole frames of the interface, from its layout to the picture, drawn on the processor.</summary>
internal static class InterfaceFrames
{
    private const int Width = 1334, Height = 750, Frames = 300;

    private static readonly Library library = new(Library.Folder, DeviceScreen.StepFor(Width, Height));

    public static void Measure()
    {
        var labels = Enumerable.Range(0, 200).Select(number => new Label($"{number}") { Style = Theme.Name }).ToArray();
        var cells = labels.Select(label => new Row
        {
            Background = Sprites.Kit.Card, Size = new Vector2(62, 34),
            Children = [new Picture(Sprites.Icons.Gold) { Width = 20 }, label],
        });
        var lines = cells.Chunk(10).Select(line => new Row { Spacing = 2, Children = line });
        var table = new Column { Spacing = 1, Children = [.. lines] };
        Play("600 widgets at rest", table, _ => { });
        Play("  with 200 new texts", table, frame =>
        {
            for (var i = 0; i < labels.Length; i++)
                labels[i].Text = ((frame + i) % 100).ToString();
        });

        var rows = new ItemKind<ListRow>(
            () => new ListRow(new Tile(Sprites.Icons.Helmet, Color.White, 36), Sprites.Icons.Trophy),
            (row, index) => row.Place = index);
        var list = new LongList(rows) { Size = new Vector2(440, 340), Spacing = 6, Count = 10_000 };
        Play("10,000 rows flying by", list, _ => list.Velocity = new Vector2(0, 3000));
    }

    private static void Play(string what, Widget shown, Action<int> change)
    {
        var host = new HeadlessHost(library, (Width, Height));
        host.Show(new Canvas { Children = [shown] });
        using var surface = SKSurface.Create(new SKImageInfo(Width, Height, SKImageInfo.PlatformColorType, SKAlphaType.Premul));
        var painter = new Painter();
        var (milliseconds, bytes) = (new double[Frames], new long[Frames]);
        // Twice, as the first round compiles.
        for (var frame = 0; frame < Frames * 2; frame++)
        {
            var (start, heap) = (Stopwatch.GetTimestamp(), GC.GetAllocatedBytesForCurrentThread());
            change(frame);
            host.Stage.Frame(1 / 60f);
            host.Stage.Draw(painter, surface.Canvas, host.Stage.Screen.FitInto(Width, Height));
            host.Stage.EndFrame();
            milliseconds[frame % Frames] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            bytes[frame % Frames] = GC.GetAllocatedBytesForCurrentThread() - heap;
        }

        Array.Sort(milliseconds);
        Array.Sort(bytes);
        var (usual, worst) = (milliseconds[Frames / 2], milliseconds[^1]);
        Console.WriteLine($"{what,-30} {usual,8:0.00} ms, worst {worst:0.0} ms, {bytes[Frames / 2]:N0} bytes a frame");
    }
}
