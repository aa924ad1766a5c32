using SkiaSharp;
using Tarrowind.Gallery.Battle;

namespace Tarrowind.Bulwarth.Tests.Battle.View;

public class FullBattleTests
{
    [Fact]
    public void Frames_of_the_fullest_battle_leave_nothing_to_collect()
    {
        const int Frames = 20;

        var host = new HeadlessHost();
        var battle = new CrowdedBattleScene();
        battle.Play(host);
        // Draws everything, but on a tiny surface, so that painting takes hardly any time.
        using var surface = SKSurface.Create(new SKImageInfo(8, 8));
        using var painter = new Painter();

        // Warms up: lets the figures go through their actions before memory is measured.
        for (var i = 0; i < 25; i++)
            Play();

        Assert.Equal(0, Heap.LeftBy(Play));

        void Play()
        {
            for (var frame = 0; frame < Frames; frame++)
            {
                battle.GoOn();
                host.Stage.Frame(1 / 60f);
                host.Stage.Draw(painter, surface.Canvas, Matrix3x2.Identity);
                host.Stage.EndFrame();
            }
        }
    }
}
