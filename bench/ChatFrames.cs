/*
 * Times frames of the clans window while its chat rests, scrolls slowly and flies by. OpenChat
 * prepares two players in one clan with a filled chat, and Measure then scrolls until the feed has
 * loaded enough rows. The three measurements share one stage and one CPU surface, and differ only
 * in the list's speed.
 */
using SkiaSharp;
using Tarrowind.Clans.Chat;
using Tarrowind.SampleClans;

namespace Tarrowind.Bench;

/// <summary>
/// Whole frames of the clans window, drawn by the CPU. Its chat has 10,000 messages, all loaded from the real server.
/// </summary>
internal static class ChatFrames
{
    private const int Width = 1334, Height = 750, Messages = 10_000;

    public static void Measure(Table table)
    {
        var host = new HeadlessHost(new Library(Library.Folder, DeviceScreen.SmallestStep), (Width, Height));
        var playground = host.Show(new ClansPlayground());
        var feed = host.Await(OpenChat(playground));
        // Ends only when the feed holds 10,000 rows, so OpenChat must have filled the chat with at
        // least that many.
        while (feed.Rows.Count < Messages)
        {
            feed.List.Part = Vector2.One;
            host.NextFrame();
        }

        using var surface = SKSurface.Create(new SKImageInfo(Width, Height, SKImageInfo.PlatformColorType, SKAlphaType.Premul));
        var painter = new Painter();
        // Starts in the middle, which leaves rows to scroll through on both sides.
        feed.List.GoTo(Messages / 2);
        table.Add("10,000 messages at rest", _ => Frame(0));
        table.Add("  read back slowly", _ => Frame(300));
        table.Add("  flying by", _ => Frame(3000));
        playground.Destroy();
        host.NextFrame();
        host.Close();

        void Frame(float unitsPerSecond)
        {
            // Set anew before each frame, so that the list keeps its speed. At 3000 units per
            // second it moves 50 units in a frame of 1/60 s.
            feed.List.Velocity = new Vector2(0, -unitsPerSecond);
            host.Stage.Frame(1 / 60f);
            host.Stage.Draw(painter, surface.Canvas, host.Stage.Screen.FitInto(Width, Height));
            host.Stage.EndFrame();
        }
    }

    private static async Task<LandingFeedController> OpenChat(ClansPlayground playground)
    {
        var player = await playground.Ready;
        var other = await playground.AddPlayer("Marigold");
        await other.Join(await player.Found("Stone Owls"));
        playground.FillChat(player, other, Messages);
        player.Core.Show();
        await playground.Stage.DelayReal(1);
        // Throws unless exactly one feed is open by now.
        return playground.All<LandingFeedController>().Single();
    }
}
