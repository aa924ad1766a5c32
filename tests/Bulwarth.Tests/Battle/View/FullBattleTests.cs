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
        // Everything is painted, but nearly all of it outside this tiny picture, which takes no time.
        using var surface = SKSurface.Create(new SKImageInfo(8, 8));
        using var painter = new Painter();

        // Until every figure has gone through all its actions once.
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
