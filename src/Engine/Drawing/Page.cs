using System.IO.MemoryMappedFiles;

namespace Tarrowind.Engine.Drawing;

/// <summary>
/// A large image that many pictures share. It is drawn from their artworks when it's needed, and drawn again if it was freed
/// in between.
/// </summary>
internal sealed class Page
{
    /// <summary>Rows of pixels that are drawn in one go.</summary>
    private const int Band = 256;

    /// <summary>Half of the processors: the others keep the frames coming.</summary>
    private static readonly TaskScheduler besideFrames =
        new ConcurrentExclusiveSchedulerPair(TaskScheduler.Default, (Environment.ProcessorCount + 1) / 2).ConcurrentScheduler;

    /// <summary>Null means the current scheduler, so that a page's bands are drawn by the same threads as the page.</summary>
    private static readonly ParallelOptions sameScheduler = new() { TaskScheduler = null };

    /// <summary>Sampling for turned and stretched pictures.</summary>
    public static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);

    /// <summary>Sampling with mipmaps, for much smaller pictures. Takes twice as long.</summary>
    public static readonly SKSamplingOptions Shrunk = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    private readonly List<Pixels> pictures = [];
    private SKSizeI size;
    private Lazy<SKImage> drawn;
    private SKImage? texture;
    private SKShader? shader, copiesShader;
    private bool hasCopies;

    public Page() => drawn = new Lazy<SKImage>(Draw);

    /// <summary>Memory that the image takes. Mipmaps add a third.</summary>
    public long Bytes => size.Width * size.Height * 4L * (IsOnCard(isShrunk: true) ? 4 : 3) / 3;

    /// <summary>Whether it takes up memory, or will in a moment.</summary>
    public bool IsHeld { get; private set; }

    /// <summary>Frames since anything of it was shown or asked for. <see cref="Art.Retire"/> adds some.</summary>
    public int Idle { get; set; }

    /// <summary>Its pixels are ready, so that it can go to the graphics card without waiting.</summary>
    public bool IsDrawn => drawn.IsValueCreated;

    /// <summary>Whether it is on the graphics card, with mipmaps if <paramref name="isShrunk"/> is true.</summary>
    public bool IsOnCard(bool isShrunk = false) => texture != null && (hasCopies || !isShrunk);

    public void Add(Pixels picture)
    {
        pictures.Add(picture);
        size = new SKSizeI(Math.Max(size.Width, picture.Source.Right), Math.Max(size.Height, picture.Source.Bottom));
    }

    /// <summary>Starts drawing on other threads, so that its first use does not wait.</summary>
    /// <param name="isUrgent">Uses all processors, even if that makes frames late.</param>
    public void Prepare(bool isUrgent = false)
    {
        Idle = 0;
        if (IsHeld)
            return;
        IsHeld = true;
        new Task(static image => _ = ((Lazy<SKImage>)image!).Value, drawn).Start(isUrgent ? TaskScheduler.Default : besideFrames);
    }

    /// <param name="card">The graphics card to put the image on; null to keep it in main memory.</param>
    /// <param name="isShrunk">Adds mipmaps. They take a third more memory, so most pages have none.</param>
    public SKImage Image(GRContext? card, bool isShrunk = false)
    {
        IsHeld = true;
        Idle = 0;
        if (card == null)
            return drawn.Value;
        if (IsOnCard(isShrunk))
            return texture!;

        // An image too large for the card stays in main memory, and is drawn piece by piece.
        var source = texture ?? drawn.Value;
        LetGoOfShaders();
        hasCopies = isShrunk;
        texture = source.ToTextureImage(card, mipmapped: isShrunk, budgeted: false) ?? source;
        if (texture != source)
            source.Dispose();
        return texture;
    }

    /// <summary>A shader that fills areas with the image; null while that is not on the graphics card.</summary>
    public SKShader? Shader(bool isShrunk)
    {
        ref var known = ref isShrunk ? ref copiesShader : ref shader;
        if (known == null && texture?.IsTextureBacked == true)
            known = SKShader.CreateImage(texture, SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, isShrunk ? Shrunk : Smooth);
        return known;
    }

    /// <summary>Frees the memory. Render thread only: it disposes textures.</summary>
    public void LetGo()
    {
        LetGoOfShaders();
        texture?.Dispose();
        texture = null;
        if (drawn.IsValueCreated)
            drawn.Value.Dispose();
        else if (IsHeld)
            ThreadPool.QueueUserWorkItem(static unfinished => unfinished.Value.Dispose(), drawn, preferLocal: false);
        drawn = new Lazy<SKImage>(Draw);
        IsHeld = false;
    }

    private void LetGoOfShaders()
    {
        shader?.Dispose();
        copiesShader?.Dispose();
        shader = copiesShader = null;
    }

    private SKImage Draw()
    {
        // Memory of its own, which returns to the system as soon as it's freed: the usual heap would keep such large blocks.
        var info = new SKImageInfo(size.Width, size.Height, SKImageInfo.PlatformColorType, SKAlphaType.Premul);
        var memory = MemoryMappedFile.CreateNew(null, info.BytesSize64);
        var view = memory.CreateViewAccessor();
        var page = new SKPixmap(info, view.SafeMemoryMappedViewHandle.DangerousGetHandle());

        // Draws in bands, as one large picture would keep a single processor busy for long.
        Parallel.ForEach(
            from picture in pictures
            from top in Enumerable.Range(0, (picture.Source.Height + Band - 1) / Band)
            select (picture, top * Band),
            sameScheduler,
            band => Draw(band.picture, band.Item2, page));
        return SKImage.FromPixels(page, (_, _) =>
        {
            view.Dispose();
            memory.Dispose();
        });
    }

    /// <summary>Draws straight into the picture's part of the page, so that all processors can work on the same page.</summary>
    private static void Draw(Pixels picture, int top, SKPixmap page)
    {
        var source = picture.Source;
        var place = picture.Place;
        var frame = picture.Artwork.Frame;
        var band = page.Info.WithSize(source.Width, Math.Min(Band, source.Height - top));
        using var surface = SKSurface.Create(band, page.GetPixels(source.Left, source.Top + top), page.RowBytes);
        surface.Canvas.Translate(-place.Left, -place.Top - top);
        surface.Canvas.Scale(picture.Step);
        surface.Canvas.Translate(-frame.Left, -frame.Top);
        picture.Artwork.Paint(surface.Canvas);
    }
}
