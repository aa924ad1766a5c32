using System.IO.Compression;
using System.Xml;
using Svg;
using Svg.Skia;

namespace Tarrowind.Engine.Drawing;

/// <summary>One drawing as its file describes it, in units and y down: not pixels yet.</summary>
/// <param name="Paint">Puts its lines and colours on a canvas, on any thread.</param>
/// <param name="Covered">The part of the canvas that has anything on it.</param>
/// <param name="Canvas">The <c>viewBox</c>, in which all of it lies. Its origin is the pivot.</param>
/// <param name="Overhang">The part that reaches beyond its layout rectangle, such as a shadow.</param>
/// <param name="Borders">Set when it is made to be stretched.</param>
/// <param name="Waist">
/// A band across a stretched picture that keeps its height as well, so that a gloss ends at half height in buttons of every
/// size: from and to, counted like the borders from the upper edge.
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

    /// <summary>A drawing may come from elsewhere: nothing that it names is opened, neither files nor addresses.</summary>
    static Artwork() => SvgDocument.ResolveExternalImages = SvgDocument.ResolveExternalElements = ExternalType.None;

    /// <summary>The canvas without its overhang: the rectangle that a widget of this size has.</summary>
    public SKRect Frame { get; } = new(
        Canvas.Left + Overhang.Left, Canvas.Top + Overhang.Top, Canvas.Right - Overhang.Right, Canvas.Bottom - Overhang.Bottom);

    /// <summary>How many times finer than others it is drawn, for what is also shown enlarged.</summary>
    public int Detail { get; init; } = 1;

    /// <summary>What needs pixels. Stretched pictures need the empty edges too.</summary>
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
            // The library has many ways to say that it does not understand a file.
            throw new FormatException(error.Message, error);
        }
    }

    /// <returns>Null when the file is no SVG drawing, or a broken one.</returns>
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

    /// <summary>A picture that is made of pixels already: one for each unit.</summary>
    public static Artwork Of(SKImage image)
    {
        using var recorder = new SKPictureRecorder();
        var canvas = SKRect.Create(image.Width, image.Height);
        recorder.BeginRecording(canvas).DrawImage(image, 0, 0, new SKSamplingOptions(SKFilterMode.Nearest));
        var picture = recorder.EndRecording();
        return new Artwork(target => target.DrawPicture(picture), canvas, canvas, default, null, null);
    }

    /// <summary>All drawings stay in memory, and few are painted twice: compressed, they take a tenth of the room.</summary>
    private static Action<SKCanvas> Pack(SKPicture picture)
    {
        using var data = picture.Serialize();
        using var buffer = SKData.Create(BrotliEncoder.GetMaxCompressedLength((int)data.Size));
        BrotliEncoder.TryCompress(data.Span, buffer.Span, out var length, quality: 1, window: 18);
        var (packed, size) = (buffer.Span[..length].ToArray(), data.Size);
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

        // Played back shape by shape, so that the recorder learns what is really covered.
        // The library moves the box's corner to (0, 0), and scales where the file asks for another size.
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
