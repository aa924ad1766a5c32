using System.IO.Compression;
using System.Xml;
using Svg;
using Svg.Skia;

namespace Tarrowind.Engine.Drawing;

/// <summary>A drawing as its file describes it, in units with y down: not pixels yet.</summary>
/// <param name="Paint">Draws it on a canvas. May be called on any thread.</param>
/// <param name="Covered">The part of the canvas that has anything on it.</param>
/// <param name="Canvas">The <c>viewBox</c>, which holds the whole drawing. The pivot is at (0, 0), not at its corner.</param>
/// <param name="Overhang">How far it reaches beyond its layout rectangle, for instance with a shadow.</param>
/// <param name="Borders">The edges that keep their width when it's stretched; null if it isn't made for that.</param>
/// <param name="Waist">
/// A band that keeps its height: only the parts above and below it stretch. So a button's gloss ends at half height in every
/// size. Both numbers are distances from the upper edge, without the overhang.
/// </param>
internal sealed record Artwork(
    Action<SKCanvas> Paint, SKRect Covered, SKRect Canvas, Insets Overhang, Insets? Borders, (float From, float To)? Waist)
{
    /// <summary>The conspicuous placeholder for a missing or broken picture.</summary>
    public static readonly Artwork StandIn = Read("""
        <svg xmlns="http://www.w3.org/2000/svg" viewBox="-16 -16 32 32">
          <path d="M-15-15H15V15H-15Z" fill="#FF00C8" stroke="#2B1B2E" stroke-width="2"/>
          <path d="M-8-8L8 8M8-8L-8 8" stroke="#FFF" stroke-width="5" stroke-linecap="round"/>
        </svg>
        """);

    /// <summary>Keeps drawings, which may be downloads, from opening files and web addresses.</summary>
    static Artwork() => SvgDocument.ResolveExternalImages = SvgDocument.ResolveExternalElements = ExternalType.None;

    /// <summary>The canvas without its overhang: the picture's rectangle in layouts.</summary>
    public SKRect Frame { get; } = new(
        Canvas.Left + Overhang.Left, Canvas.Top + Overhang.Top, Canvas.Right - Overhang.Right, Canvas.Bottom - Overhang.Bottom);

    /// <summary>How many times finer than usual it is drawn, for pictures that are also shown enlarged.</summary>
    public int Detail { get; init; } = 1;

    /// <summary>The part that needs pixels. Stretchable pictures need their empty edges too.</summary>
    public SKRect Drawn => Borders is null ? Covered : Canvas;

    /// <exception cref="FormatException">It cannot be drawn; the message says why.</exception>
    public static Artwork Read(string text)
    {
        try
        {
            using var xml = XmlReader.Create(new StringReader(text));
            xml.MoveToContent();
            var box = Numbers(xml, "viewBox", 4) ?? throw new FormatException("the root element has no viewBox");
            var canvas = SKRect.Create(box[0], box[1], box[2], box[3]);
            var overhang = Edges(Numbers(xml, "data-overhang", 4)) ?? default;
            var borders = Edges(Numbers(xml, "data-borders", 4));
            var waist = Numbers(xml, "data-waist", 2);
            var detail = Numbers(xml, "data-detail", 1) is [var times] ? Math.Max(1, (int)times) : 1;
            if (borders is { } edges && (edges.Left + edges.Right > box[2] - 1 || edges.Top + edges.Bottom > box[3] - 1))
                throw new FormatException("data-borders leave nothing between them that could be stretched");

            using var svg = new SKSvg();
            var drawn = svg.FromSvg(text) ?? throw new FormatException("is not an SVG drawing");
            if (svg.Model?.Commands is not { Count: > 0 })
                throw new FormatException("draws nothing");
            using var picture = Record(drawn, canvas);
            return new Artwork(
                Pack(picture), picture.CullRect, canvas, overhang, borders, waist is null ? null : (waist[0], waist[1]))
            {
                Detail = detail,
            };
        }
        catch (Exception error) when (error is not FormatException)
        {
            // The library throws many kinds of exceptions for files that it can't read.
            throw new FormatException(error.Message, error);
        }
    }

    /// <returns>Null if the file is no SVG drawing, or a broken one.</returns>
    public static Artwork? From(byte[] file)
    {
        try
        {
            using var text = new StreamReader(new MemoryStream(file));
            return Read(text.ReadToEnd());
        }
        catch (FormatException)
        {
            return null;
        }
    }

    /// <summary>Makes an artwork from an image, with one unit per pixel.</summary>
    public static Artwork Of(SKImage image)
    {
        using var recorder = new SKPictureRecorder();
        var canvas = SKRect.Create(image.Width, image.Height);
        recorder.BeginRecording(canvas).DrawImage(image, 0, 0, new SKSamplingOptions(SKFilterMode.Nearest));
        var picture = recorder.EndRecording();
        return new Artwork(target => target.DrawPicture(picture), canvas, canvas, default, null, null);
    }

    /// <summary>Compresses the drawing to a tenth, as all of them stay in memory and few are painted twice.</summary>
    private static Action<SKCanvas> Pack(SKPicture picture)
    {
        using var data = picture.Serialize();
        using var buffer = SKData.Create(BrotliEncoder.GetMaxCompressedLength((int)data.Size));
        BrotliEncoder.TryCompress(data.Span, buffer.Span, out var length, quality: 1, window: 18);
        var packed = buffer.Span[..length].ToArray();
        var size = data.Size;
        return canvas =>
        {
            using var plain = SKData.Create(size);
            BrotliDecoder.TryDecompress(packed, plain.Span, out _);
            using var unpacked = SKPicture.Deserialize(plain);
            canvas.DrawPicture(unpacked);
        };
    }

    private static SKPicture Record(SKPicture drawn, SKRect box)
    {
        if (box.Width <= 0 || box.Height <= 0)
            throw new FormatException("the viewBox has no size");

        // Plays the drawing back shape by shape, so that the recorder learns what is really covered.
        // This also undoes what the library does: move the viewBox's corner to (0, 0), and scale if the file gives a size.
        using var recorder = new SKPictureRecorder();
        var canvas = recorder.BeginRecording(box, useRTree: true);
        canvas.ClipRect(box, antialias: true);
        canvas.Translate(box.Left, box.Top);
        canvas.Scale(box.Width / drawn.CullRect.Width, box.Height / drawn.CullRect.Height);
        drawn.Playback(canvas);
        var picture = recorder.EndRecording();
        return picture.CullRect.IsEmpty ? throw new FormatException("draws nothing") : picture;
    }

    private static float[]? Numbers(XmlReader root, string attribute, int count) =>
        SvgNumbers.Parse(root.GetAttribute(attribute), count, attribute);

    private static Insets? Edges(float[]? numbers) =>
        numbers is null ? null : new Insets(numbers[0], numbers[1], numbers[2], numbers[3]);
}
