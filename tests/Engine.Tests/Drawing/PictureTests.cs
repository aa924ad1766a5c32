/*
 * Tests how a Picture gets its size and place, stretches, mirrors, turns, and takes images that
 * aren't in the art folder. The tests draw a frame and sample points on both sides of an expected
 * edge, so a shift of a unit or two shows up as a wrong colour. ArtFolder.Put anchors pictures at
 * their lower left corner, so offsets count from there unless a picture stands on its origin.
 */
using SkiaSharp;
using static Tarrowind.Engine.Tests.Drawing.ArtFolder;

namespace Tarrowind.Engine.Tests.Drawing;

public class PictureTests
{
    /// <summary>
    /// Red on the left, blue on the right, a lime row on top. Its origin is the middle of the red's lower edge.
    /// </summary>
    private static readonly (string, string) flag = ("flag", File("viewBox='-5 -20 20 20'",
        "<path fill='red' d='M-5-20h10v20h-10z'/><path fill='blue' d='M5-20h10v20h-10z'/>"
        + "<path fill='lime' d='M-5-20h20v4h-20z'/>"));

    [Fact]
    public void Has_the_size_of_its_drawing_until_one_is_given()
    {
        using var art = new ArtFolder(files: flag);
        var native = art.Show("flag", 0, 0);
        var wide = art.Show("flag", 0, 0);
        var given = art.Show("flag", 0, 0);
        // Only the width is given, so the height follows from the shape of the drawing: 20 by 20
        // becomes 40 by 40. Setting Size gives both and may distort it.
        wide.Width = 40;
        given.Size = new(30, 10);

        Assert.Equal([new(20, 20), new(40, 40), new(30, 10)], [native.Size, wide.Size, given.Size]);
    }

    [Theory]
    [InlineData(false, "red", "blue")]
    [InlineData(true, "blue", "red")]
    public void Stands_on_the_origin_of_its_drawing_also_when_mirrored(bool mirrored, string left, string right)
    {
        using var art = new ArtFolder(files: flag);
        art.Put(new Picture(new SpriteId("flag")) { StandsOnOrigin = true, Mirrored = mirrored }, 100, 50);

        using var shot = art.Draw();

        // The origin is 5 from the left edge of the 20 units and 15 from the right. At x = 100 the
        // flag spans 95 to 115, and mirrored 85 to 105, so the red stays over the origin both
        // ways.
        var (from, to) = mirrored ? (85, 105) : (95, 115);
        Assert.Equal(["empty", left, right, "empty"],
            [shot.At(from - 1, 52), shot.At(from + 1, 52), shot.At(to - 2, 52), shot.At(to, 52)]);
        Assert.Equal(["empty", "lime", "empty"], [shot.At(100, 49), shot.At(100, 68), shot.At(100, 70)]);
    }

    [Fact]
    public void Keeps_its_shape_in_the_middle_of_its_rectangle_when_asked()
    {
        using var art = new ArtFolder(files: flag);
        // The drawing is square, so in 100 by 40 it becomes 40 by 40 and is centred from 130 to
        // 170, with 30 units left empty on each side.
        art.Put(new Picture(new SpriteId("flag")) { Size = new(100, 40), KeepsAspect = true }, 100, 100);

        using var shot = art.Draw();

        Assert.Equal(["empty", "red", "blue", "empty"],
            [shot.At(129, 102), shot.At(131, 102), shot.At(168, 102), shot.At(171, 102)]);
    }

    [Theory]
    [InlineData("6 0 6 0", 100, 20, 0, 6, 94, 100)]
    [InlineData("6 6 6 6", 60, 60, 0, 6, 54, 60)]
    public void Stretched_pictures_keep_the_width_of_their_edges(string borders, float width, float height, params int[] seams)
    {
        // The overhang takes the white strip out of the size, which leaves 20 by 20. The strip is
        // still drawn, below the rectangle.
        var file = File($"viewBox='0 0 20 23' data-overhang='0 0 0 3' data-borders='{borders}'",
            "<path fill='red' d='M0 0h6v20h-6z'/><path fill='lime' d='M6 0h8v20h-8z'/><path fill='blue' d='M14 0h6v20h-6z'/>"
            + "<path fill='white' d='M0 20h20v3h-20z'/>");
        using var art = new ArtFolder(files: ("button", file));
        art.Put(new Picture(new SpriteId("button")) { Size = new(width, height) }, 100, 100);

        using var shot = art.Draw();

        // Reads one point before and one after each seam. At a width of 100, even stretching would
        // move the end of the red from 6 to 30, and the borders keep it at 6.
        string Row(float y) =>
            string.Join(' ', seams.SelectMany(seam => new[] { shot.At(100 + seam - 1, y), shot.At(100 + seam + 0.5f, y) }));
        Assert.Equal("empty red red lime lime blue blue empty", Row(100 + height / 2));
        // The strip keeps its 3 units, 97 to 100, even where the picture is three times as high as
        // its drawing.
        Assert.Equal(["empty", "white", "white", "red"],
            [shot.At(102, 96.5f), shot.At(102, 97), shot.At(102, 99.5f), shot.At(102, 100.5f)]);
    }

    [Fact]
    public void Shows_an_image_from_elsewhere_once_it_arrives()
    {
        using var art = new ArtFolder();
        using var face = new SKBitmap(20, 10);
        face.Erase(SKColors.Red);
        // The picture has no image yet and draws nothing. Once the 20 by 10 image is set, the
        // width of 40 makes it 20 high, so y = 121 is just above it.
        var portrait = art.Put(new Picture { Width = 40 }, 100, 100);
        using (var before = art.Draw())
            Assert.Equal("empty", before.At(101, 101));

        portrait.Image = art.Library.Art.Read(face.Encode(SKEncodedImageFormat.Png, 100).ToArray());
        using var shot = art.Draw();

        Assert.Equal(["red", "red", "empty"], [shot.At(101, 101), shot.At(138, 118), shot.At(120, 121)]);
        // Bytes that are no image give null and don't throw.
        Assert.Null(art.Library.Art.Read("<html>Not found</html>"u8.ToArray()));
    }

    [Fact]
    public void A_drawing_from_elsewhere_opens_no_files()
    {
        using var art = new ArtFolder();
        using var face = new SKBitmap(20, 10);
        face.Erase(SKColors.Red);
        var file = Path.GetTempFileName();
        System.IO.File.WriteAllBytes(file, face.Encode(SKEncodedImageFormat.Png, 100).ToArray());
        // The link leads to a red image that does exist, and the file is deleted only after the
        // frame is drawn. So if the right half isn't red, that is not because the file was
        // missing.
        var curious = File("viewBox='0 0 20 10'",
            $"<rect width='10' height='10' fill='lime'/><image x='10' width='10' height='10' href='{new Uri(file)}'/>");

        art.Put(new Picture { Image = art.Library.Art.Read(System.Text.Encoding.UTF8.GetBytes(curious)) }, 100, 100);
        using var shot = art.Draw();
        System.IO.File.Delete(file);

        // Lime shows that the drawing itself was read, without which the next check would prove
        // nothing.
        Assert.Equal("lime", shot.At(105, 105));
        Assert.NotEqual("red", shot.At(115, 105));
    }

    [Fact]
    public void A_turned_picture_has_smooth_edges_even_where_it_fills_its_frame()
    {
        // Both squares reach the very edge of their drawing, so smoothing needs room beyond it.
        // The second has borders, to cover stretched pictures as well.
        using var art = new ArtFolder(files:
        [
            ("plain", File("viewBox='0 0 40 40'", "<rect width='40' height='40' fill='white'/>")),
            ("stretched", File("viewBox='0 0 40 40' data-borders='9 0 9 0'", "<rect width='40' height='40' fill='white'/>")),
        ]);
        art.Show("plain", 100, 100).Rotation = 10;
        art.Show("stretched", 300, 100).Rotation = 10;

        using var shot = art.Draw();

        // Goes up a column in steps of half a pixel, across an edge of the turned square. A hard
        // edge would give just two colours, empty and white, so a third one means that there are
        // blended pixels.
        foreach (var left in new[] { 100, 300 })
            Assert.InRange(Enumerable.Range(0, 200).Select(i => shot.At(left + 10, 90 + i / 4f)).Distinct().Count(), 3, 20);
    }
}
