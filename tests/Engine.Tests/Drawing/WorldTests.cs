/*
 * Checks depth and the camera against drawn frames. The fixture puts two SVG pictures of equal
 * size into an art folder, and the tests place them on its canvas, draw a shot and look up the
 * colour at chosen points. The depth test also asks the hit test, so the eye and the finger have
 * to agree.
 */
using static Tarrowind.Engine.Tests.Drawing.ArtFolder;

namespace Tarrowind.Engine.Tests.Drawing;

public sealed class WorldTests : IDisposable
{
    private readonly ArtFolder art = new(files:
    [
        ("red", File("viewBox='-10 -40 20 40'", "<rect x='-10' y='-40' width='20' height='40' fill='red'/>")),
        ("blue", File("viewBox='-10 -40 20 40'", "<rect x='-10' y='-40' width='20' height='40' fill='blue'/>")),
    ]);

    public void Dispose() => art.Dispose();

    [Fact]
    public void Who_stands_lower_is_in_front_for_the_eye_and_for_the_finger()
    {
        var red = Standing("red", 100);
        var blue = Standing("blue", 100);
        art.Canvas.Add(new Ground { Children = [red, blue] });

        // Of two pictures at the same height, the one that was added later is in front.
        Assert.Equal(("blue", blue), Front());

        // The pictures are 40 high and stand on their position, so (100, 110) lies in both at each
        // height used here, 94 to 100, and only their order decides the answer.
        red.Position = new(100, 95);
        Assert.Equal(("red", red), Front());

        blue.Position = new(100, 94);
        Assert.Equal(("blue", blue), Front());

        (string, object?) Front()
        {
            using var shot = art.Draw();
            return (shot.At(100, 110), HitTest.At(art.Host.Stage.Root, new Vector2(100, 110) * art.Host.Stage.Screen.Step));
        }
    }

    [Fact]
    public void A_camera_at_rest_shows_places_where_they_are_and_zooms_about_its_centre()
    {
        var camera = art.Canvas.Add(new Camera { Children = [Standing("red", 50)] });
        Assert.Equal(("red", "empty"), Seen(91, 89));

        // The screen's centre is at 333.5 across, and twice the half width of 10 puts the left
        // edge at 313.5. The samples at 314.5 and 312.5 lie one unit to either side.
        camera.Center = new(100, 50);
        camera.Zoom = 2;
        Assert.Equal(("red", "empty"), Seen(333.5f - 19, 333.5f - 21, y: 200));

        (string, string) Seen(float inside, float outside, float y = 52)
        {
            using var shot = art.Draw();
            return (shot.At(inside, y), shot.At(outside, y));
        }
    }

    [Fact]
    public void A_shaken_camera_comes_back_to_where_it_was()
    {
        var camera = art.Canvas.Add(new Camera());
        var rest = camera.ToScreen(camera.Center);

        camera.Shake(units: 5, seconds: 0.4f);
        // The weaker shake must not replace the stronger one: a single unit could not reach the
        // lower bound of 2 below.
        camera.Shake(units: 1, seconds: 3);
        var farthest = 0f;
        for (var i = 0; i < 20; i++)
        {
            art.Host.NextFrame();
            farthest = MathF.Max(farthest, (camera.ToScreen(camera.Center) - rest).Length() / art.Host.Stage.Screen.Step);
        }

        art.Host.Run(0.2f);
        Assert.InRange(farthest, 2, 6);
        Assert.Equal(rest, camera.ToScreen(camera.Center));
    }

    private static Picture Standing(string name, float y) =>
        new(new SpriteId(name)) { StandsOnOrigin = true, IsHitTarget = true, Position = new(100, y) };
}
