/*
 * Renders the SVG from the content folder into a square bitmap, converts its alpha and hands it to
 * SDL as the window's icon; without the file, the window's icon is left as it was.
 */
using SDL;
using static SDL.SDL3;

namespace Tarrowind.Engine.Hosting;

/// <summary>The picture that desktops show beside the game's name: <c>art/app-icon.svg</c>.</summary>
internal static unsafe class WindowIcon
{
    private const int Pixels = 128;

    public static void Set(SDL_Window* window, string contentFolder)
    {
        var file = Path.Combine(contentFolder, "art", "app-icon.svg");
        if (!File.Exists(file))
            return;

        var drawing = Artwork.Read(File.ReadAllText(file));
        using var icon = new SKBitmap(new SKImageInfo(Pixels, Pixels, SKColorType.Bgra8888, SKAlphaType.Premul));
        using (var canvas = new SKCanvas(icon))
        {
            canvas.Clear();
            // The later Translate acts on the drawing first: its top left corner moves to the
            // origin, then each axis is stretched separately to fill the bitmap, so a canvas 64
            // wide is doubled.
            canvas.Scale(Pixels / drawing.Canvas.Width, Pixels / drawing.Canvas.Height);
            canvas.Translate(-drawing.Canvas.Left, -drawing.Canvas.Top);
            drawing.Paint(canvas);
        }

        // Desktops expect straight alpha, not premultiplied colours.
        using var straight = new SKBitmap(icon.Info.WithAlphaType(SKAlphaType.Unpremul));
        icon.PeekPixels().ReadPixels(straight.Info, straight.GetPixels(), straight.RowBytes);
        // ARGB8888 names a packed 32-bit value, which little-endian machines store as B, G, R, A,
        // matching Bgra8888. The surface borrows these pixels, so the bitmap must outlive it.
        var surface = SDL_CreateSurfaceFrom(
            Pixels, Pixels, SDL_PixelFormat.SDL_PIXELFORMAT_ARGB8888, straight.GetPixels(), straight.RowBytes);
        SDL_SetWindowIcon(window, surface);
        SDL_DestroySurface(surface);
    }
}
