using SkiaSharp;

namespace Tarrowind.Engine.Tests.Drawing;

/// <summary>Drawings made up for a test, and a host that shows them.</summary>
internal sealed class ArtFolder : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory().FullName;

    public ArtFolder(int width = 1334, int height = 750, params (string Name, string Text)[] files)
    {
        foreach (var (name, text) in files)
        {
            var file = Path.Combine(folder, "art", Path.HasExtension(name) ? name : name + ".svg");
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            System.IO.File.WriteAllText(file, text);
        }

        Host = new HeadlessHost(new Library(folder, step: 2), (width, height));
        Host.Show(Canvas);
    }

    public HeadlessHost Host { get; }

    public Canvas Canvas { get; } = new();

    public Library Library => Host.Stage.Library;

    public static string File(string attributes, string shapes) =>
        $"<svg xmlns=\"http://www.w3.org/2000/svg\" {attributes}>{shapes}</svg>";

    /// <summary>Shows a picture with its lower left corner at this point.</summary>
    public Picture Show(string name, float x, float y) => Put(new Picture(new SpriteId(name)), x, y);

    public Picture Put(Picture picture, float x, float y)
    {
        picture.Anchor = Anchor.BottomLeft;
        picture.Position = new(x, y);
        return Canvas.Add(picture);
    }

    public Shot Draw()
    {
        Host.NextFrame();
        return new Shot(Host.Picture());
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);
}

/// <summary>A drawn frame. Pixels are found by screen units, with y up.</summary>
internal sealed class Shot(SKBitmap pixels) : IDisposable
{
    /// <summary>
    /// The colour of the pixel at this point, by name if it is a plain one. "empty" is the colour of the upper left corner, where
    /// tests draw nothing.
    /// </summary>
    public string At(float x, float y)
    {
        var seen = PixelAt(x, y);
        return (uint)seen switch
        {
            _ when seen == pixels.GetPixel(0, 0) => "empty",
            0xFFFF0000 => "red",
            0xFF00FF00 => "lime",
            0xFF0000FF => "blue",
            0xFFFFFFFF => "white",
            var other => $"#{other & 0xFFFFFF:X6}",
        };
    }

    /// <summary>Whether the pixel here has about this colour: processors round differently.</summary>
    public bool Shows(Color color, float x, float y)
    {
        var seen = PixelAt(x, y);
        return IsNear(seen.Red, color.R) && IsNear(seen.Green, color.G) && IsNear(seen.Blue, color.B);

        static bool IsNear(byte part, float wanted) => MathF.Abs(part / 255f - wanted) < 0.015f;
    }

    public void Dispose() => pixels.Dispose();

    private SKColor PixelAt(float x, float y)
    {
        var scale = pixels.Width / 667f;
        return pixels.GetPixel((int)(x * scale), pixels.Height - 1 - (int)(y * scale));
    }
}
