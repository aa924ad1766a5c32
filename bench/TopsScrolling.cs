using Tarrowind.Clans.Screens.Tops;
using Tarrowind.Clans.Screens.Window;
using Tarrowind.Engine.Interface;
using Tarrowind.GameCore.Ui.Kit;
using Tarrowind.SampleClans;

namespace Tarrowind.Bench;

/// <summary>Frames of the clans' world rankings while they scroll fast, from layout to drawing on the graphics card.</summary>
internal static class TopsScrolling
{
    private const int Width = 1334, Height = 750;

    /// <summary>Units per second: enough for a new row in most frames.</summary>
    private const float Speed = 2000;

    public static void Measure(Table table)
    {
        using var window = new HiddenWindow(Width, Height);
        using var painter = new Painter(window.Card);
        var host = new HeadlessHost(size: (Width, Height));
        var playground = host.Show(new ClansPlayground { HasSampleWorld = true });
        host.Await(playground.Ready);
        playground.Core.IntroduceClans();
        playground.Core.Show();
        host.Run(1);
        playground.Context.Open.ShowClanTop(TopType.World);
        var page = playground.All<ClanTopFragment>().Single();

        Scroll("clans flying by");
        page.All<Tab>().Last().Click();
        Scroll("players flying by");

        window.Use();
        host.Stage.Library.Art.Dispose();
        playground.Destroy();
        host.NextFrame();
        host.Close();

        void Scroll(string what)
        {
            // Loads all pages first, so that no frame waits for the server.
            host.Run(1);
            var list = page.All<LongList>().Single();
            for (var count = 0; count != list.Count;)
            {
                count = list.Count;
                list.Part = Vector2.Zero;
                host.Run(3);
            }

            var direction = -1;
            table.Add(what, _ =>
            {
                direction = list.Part.Y <= 0 ? -1 : list.Part.Y >= 1 ? 1 : direction;
                list.Velocity = new Vector2(0, direction * Speed);
                host.Stage.Frame(1 / 60f);
                window.Use();
                host.Stage.Draw(painter, window.Canvas, host.Stage.Screen.FitInto(Width, Height));
                window.Finish();
                host.Stage.EndFrame();
            });
        }
    }
}
