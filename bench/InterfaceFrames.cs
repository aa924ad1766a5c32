/*
 * Times whole frames of three interfaces: a still grid of cells, the same grid with changing
 * texts, and a long list that scrolls fast. Measure builds the widgets, and Play shows them on a
 * new headless host and draws them on a CPU surface. The library is shared by all hosts.
 */
using SkiaSharp;
using Tarrowind.Bulwarth.UI;
using Tarrowind.Engine.Interface;
using Tarrowind.Engine.Text;
using Tarrowind.GameCore.Ui.Kit;

namespace Tarrowind.Bench;

/// <summary>Whole frames of the user interface, from layout to drawing, all on the CPU.</summary>
internal static class InterfaceFrames
{
    private const int Width = 1334, Height = 750;

    private static readonly Library library = new(Library.Folder, DeviceScreen.SmallestStep);

    public static void Measure(Table table)
    {
        // Each of the 200 labels shares a row with a picture, which makes 600 widgets. The 20
        // lines and the column around them come on top.
        var labels = Enumerable.Range(0, 200).Select(number => new Label($"{number}") { Style = Theme.Name }).ToArray();
        // This query and the next are lazy and run just once, when the column is filled. Running
        // them again would put the same labels into new rows.
        var cells = labels.Select(label => new Row
        {
            Background = Sprites.Kit.Card, Size = new Vector2(62, 34),
            Children = [new Picture(Sprites.Icons.Gold) { Width = 20 }, label],
        });
        var lines = cells.Chunk(10).Select(line => new Row { Spacing = 2, Children = line });
        var cards = new Column { Spacing = 1, Children = [.. lines] };
        Play(table, "600 widgets at rest", cards, _ => { });
        Play(table, "  with 200 new texts", cards, frame =>
        {
            // The next frame number gives each label another text. In frame 5, label 0 shows 5 and
            // label 98 shows 3.
            for (var i = 0; i < labels.Length; i++)
                labels[i].Text = ((frame + i) % 100).ToString();
        });

        var rows = new ItemKind<UpgradeRow>(
            () => new UpgradeRow(new Tile(Sprites.Icons.Helmet, Color.White)),
            (row, index) => row.Title = $"{index}");
        var list = new LongList(rows) { Size = new Vector2(440, 340), Spacing = 6, Count = 10_000 };
        // Sets the speed before each frame, so that the list doesn't slow down. It moves 50 units
        // per frame.
        Play(table, "10,000 rows flying by", list, _ => list.Velocity = new Vector2(0, 3000));
    }

    private static void Play(Table table, string what, Widget shown, Action<int> change)
    {
        var host = new HeadlessHost(library, (Width, Height));
        host.Show(new Canvas { Children = [shown] });
        using var surface = SKSurface.Create(new SKImageInfo(Width, Height, SKImageInfo.PlatformColorType, SKAlphaType.Premul));
        var painter = new Painter();
        table.Add(what, frame =>
        {
            // Part of the measured time, so setting the new texts counts too.
            change(frame);
            host.Stage.Frame(1 / 60f);
            host.Stage.Draw(painter, surface.Canvas, host.Stage.Screen.FitInto(Width, Height));
            host.Stage.EndFrame();
        });
        // Closes this host before the next call, which may show the same widgets on another one.
        host.Close();
    }
}
