using SkiaSharp;

namespace Tarrowind.Engine.Tests.Drawing;

/// <summary>Drawings that a test makes up, and a stage that shows them.</summary>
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

    /// <summary>Puts a picture with its lower left corner, or the point on which it stands, at this place.</summary>
    public Picture Show(string name, float x, float y) => Put(new Picture(new SpriteId(name)), x, y);

    public Picture Put(Picture picture, float x, float y)
    {
        (picture.Anchor, picture.Position) = (Anchor.BottomLeft, new(x, y));
        return Canvas.Add(picture);
    }

    public Shot Draw()
    {
        Host.NextFrame();
        return new Shot(Host.Picture());
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);
}

/// <summary>A drawn frame, asked by units with y up.</summary>
internal sealed class Shot(SKBitmap pixels) : IDisposable
{
    /// <summary>
    /// The colour of the pixel whose lower left corner is there, as a word where it is a plain one. Nothing is drawn in the upper
    /// left corner, so what looks like that is empty.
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

    /// <summary>Whether the colour there is this one. Processors round differently, so it may be a little off.</summary>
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
