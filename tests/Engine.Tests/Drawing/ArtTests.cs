/*
 * Tests how SVG files in a temporary art folder become pictures on a headless screen. A test
 * writes its drawings through ArtFolder, shows them by name, draws a frame and reads colours from
 * the Shot in screen units. The screen is 667 units wide, so the default 1334 pixels give 2 pixels
 * per unit, and samples half a unit apart tell neighbouring pixels from each other. Faults in
 * files are read from Library.Problems instead. The last two tests change Art.Step while pictures
 * are shown and poll until the redrawn art appears.
 */
using static Tarrowind.Engine.Tests.Drawing.ArtFolder;

namespace Tarrowind.Engine.Tests.Drawing;

public class ArtTests
{
    [Fact]
    public void Size_and_pivot_are_those_of_the_drawing_without_its_overhang()
    {
        // The overhang is cut off in the order left, top, right, bottom: 24 - 1 - 3 = 20 wide and
        // 34 - 2 - 4 = 28 high. The origin is 10 from the left of the box, so 9 after the cut, and
        // the box ends at y = 4, so the origin is on the lower edge after the cut. The width
        // attribute has no effect.
        var guardSvg = File("viewBox='-10 -30 24 34' data-overhang='1 2 3 4' width='48'", "<rect width='4' height='4'/>");
        using var art = new ArtFolder(files: ("people/guard", guardSvg));

        var guard = art.Library.Art.Find(new SpriteId("people/guard"))!;

        Assert.Equal((new Vector2(20, 28), new Vector2(9, 0)), (guard.Size, guard.Pivot));
    }

    [Fact]
    public void All_that_is_wrong_is_named_and_the_game_goes_on_with_stand_ins()
    {
        using var art = new ArtFolder(files:
        [
            ("kit/cut-off", "<svg viewBox='0 0 9 9'><rect"),
            ("kit/nothing", File("viewBox='0 0 9 9'", "<g/>")),
            ("kit/no-box", File("", "<rect width='5' height='5'/>")),
            ("kit/borders", File("viewBox='0 0 9 9' data-borders='3 3 x 3'", "<rect width='5' height='5'/>")),
            ("kit/void", ""),
            ("kit/good", File("viewBox='0 0 9 9'", "<rect width='5' height='5'/>")),
        ]);
        // There is no file for "lost". It is shown three times in all, but must be named just once
        // among the problems.
        foreach (var name in new[] { "cut-off", "nothing", "no-box", "borders", "void", "good", "lost", "lost" })
            art.Show("kit/" + name, 0, 0);
        art.Show("kit/lost", 300, 200);

        using var shot = art.Draw();

        var faulty = art.Library.Problems.Found.Select(line => line.Split(".svg: ")[0]).Order();
        Assert.Equal(
            ["art/kit/borders", "art/kit/cut-off", "art/kit/lost", "art/kit/no-box", "art/kit/nothing", "art/kit/void"], faulty);
        Assert.Equal("#FF00C8", shot.At(304, 216));
    }

    [Fact]
    public void Drawings_missing_from_a_folder_come_from_another_one_and_are_recoloured()
    {
        // In SVG y points down, so the 4 red units are on top and the 5 white ones below. With the
        // lower edge at 10 on the screen, y = 17 is red and y = 12 is white.
        var inn = File("viewBox='0 0 9 9'", "<path d='M0 0H9V4H0Z' fill='#ff0000'/><path d='M0 4H9V9H0Z' fill='#FFFFFF'/>");
        var tree = File("viewBox='0 0 9 9'", "<path d='M0 0H9V9H0Z' fill='lime'/>");
        using var art = new ArtFolder(files:
        [
            ("summer/houses/inn", inn), ("summer/tree", inn), ("winter/tree", tree),
            ("winter/colours.json", "{ \"like\": \"summer\", \"#FF0000\": \"#0000FF\" }"),
            ("spring/colours.json", "{ \"like\": \"sumer\" }"),
            ("autumn/colours.json", "{ \"like\": \"summer\", \"red\": \"#0000FF\" }"),
        ]);
        art.Show("summer/houses/inn", 10, 10);
        // Winter has no such file, so summer's is taken, with winter's colours: its red turns blue
        // although the file spells it in lower case. The winter tree has a file of its own and
        // stays lime.
        art.Show("winter/houses/inn", 30, 10);
        art.Show("winter/tree", 50, 10);

        using var shot = art.Draw();

        Assert.Equal(["red", "white", "blue", "white", "lime"],
            [shot.At(14, 17), shot.At(14, 12), shot.At(34, 17), shot.At(34, 12), shot.At(54, 12)]);
        // Spring points to a folder that doesn't exist, and autumn has a colour name where winter
        // has a hex code.
        Assert.Equal(["art/autumn/colours.json", "art/spring/colours.json"],
            art.Library.Problems.Found.Select(line => line.Split(": ")[0]).Order());
    }

    [Fact]
    public void Many_pictures_share_pages_without_touching_each_other()
    {
        // The fixed seed gives the same sizes in each run, so a failure can be repeated.
        var chance = new Random(5);
        var small = Enumerable.Range(0, 150).Select(_ => new Vector2(chance.Next(3, 160), chance.Next(3, 160)));
        Vector2[] sizes = [.. small, new(1200, 40)];
        using var art = new ArtFolder(files: [.. sizes.Select((size, i) => ($"patch-{i}",
            File($"viewBox='0 0 {size.X} {size.Y}'", $"<rect width='{size.X}' height='{size.Y}' fill='#{Hue(i)}'/>")))]);

        for (var i = 0; i < sizes.Length; i++)
        {
            var patch = art.Show($"patch-{i}", 10, 10);
            using var shot = art.Draw();
            // The last patch is 1200 units wide and runs off the screen, so its right edge is
            // sampled just inside the screen.
            var right = Math.Min(10 + sizes[i].X, 666);
            var top = 10 + sizes[i].Y;
            Assert.Equal(["#" + Hue(i), "#" + Hue(i), "#" + Hue(i)],
                [shot.At(10, 10), shot.At(right - 0.5f, top - 0.5f), shot.At(right - 0.5f, 10)]);
            // These are the first pixels outside the left and upper edges. A colour here would
            // have leaked in from a neighbour on the page.
            Assert.Equal(["empty", "empty"], [shot.At(9.5f, 10), shot.At(10, top)]);
            // Without this, the next patch would be drawn over this one, and the larger of the two
            // would show at the outer samples.
            patch.Destroy();
        }

        static string Hue(int i) => $"{i + 50:X2}80{200 - i:X2}";
    }

    [Fact]
    public void Drawing_it_finer_reaches_pictures_that_are_shown_already()
    {
        // The window has 4 pixels per unit, but the picture is drawn at 2 at first, which blurs its edges.
        var line = File("viewBox='0 0 9 9'", "<rect x='4' width='1.5' height='9' fill='red'/>");
        using var art = new ArtFolder(2668, 1500, ("line", line));
        art.Show("line", 100, 100);
        Assert.False(IsSharp());

        art.Library.Art.Step = 3;
        art.Library.Art.Step = 4;

        Assert.True(SpinWait.SpinUntil(IsSharp, TimeSpan.FromSeconds(30)));

        bool IsSharp()
        {
            using var shot = art.Draw();
            // The line covers 4 to 5.5 units, which is pixels 416 to 421 on the screen. The
            // samples hit 416, 421 and 422, so a blurred edge changes at least one of them.
            return (shot.At(104, 104), shot.At(105.25f, 104), shot.At(105.5f, 104)) == ("red", "red", "empty");
        }
    }

    [Fact]
    public void The_step_that_was_asked_for_last_wins_however_long_another_one_takes()
    {
        // The line is sharp only if drawn at 3, the window's pixels per unit. The test changes the step to 5, and then to 3
        // before the slow large folder is ready. The line must end up drawn at 3.
        var line = File("viewBox='0 0 9 300'", "<rect x='4' width='1.3333334' height='300' fill='red'/>");
        // The integer division draws nearly every radius twice. Three hundred see-through circles
        // make a file slow to draw.
        var rings = File("viewBox='0 0 300 300'", string.Concat(Enumerable.Range(1, 300).Select(i =>
            $"<circle cx='150' cy='150' r='{i / 2}' fill='none' stroke='blue' stroke-opacity='0.1'/>")));
        using var art = new ArtFolder(2001, 1125,
            [("small/line", line), ("small/rings", rings), .. Enumerable.Range(0, 8).Select(i => ($"large/rings-{i}", rings))]);
        art.Show("small/line", 100, 10);
        art.Show("small/rings", 350, 10);
        for (var i = 0; i < 8; i++)
            art.Show($"large/rings-{i}", 350, 10);
        Assert.False(IsSharp());

        art.Library.Art.Step = 5;
        // Drawing a frame here lets the host run while step 5 is the one asked for, before 3
        // replaces it.
        Assert.False(IsSharp());
        art.Library.Art.Step = 3;

        Assert.True(SpinWait.SpinUntil(IsSharp, TimeSpan.FromSeconds(30)));

        bool IsSharp()
        {
            using var shot = art.Draw();
            // At 3 pixels per unit the line is 4 pixels wide, 312 to 315. The samples hit 312, 315
            // and 316.
            return (shot.At(104, 104), shot.At(105.1f, 104), shot.At(105.4f, 104)) == ("red", "red", "empty");
        }
    }
}
