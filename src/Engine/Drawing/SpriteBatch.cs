using System.Runtime.InteropServices;

namespace Tarrowind.Engine.Drawing;

/// <summary>
/// Collects sprites for the graphics card. Those of the same page that follow each other are drawn in one call, which takes
/// half the time.
/// </summary>
internal sealed unsafe partial class SpriteBatch : IDisposable
{
    /// <summary>Sprites in one call. Their corners must fit 16-bit indices.</summary>
    private const int MostSprites = 1024;

    private const int Triangles = 0;

    private readonly SKPaint paint = new();
    private readonly Vector2[] corners = new Vector2[MostSprites * 4], pixels = new Vector2[MostSprites * 4];
    private readonly SKColor[] colors = new SKColor[MostSprites * 4];
    private readonly ushort[] order = new ushort[MostSprites * 6];
    private SKShader? page;
    private SKColorFilter? filter;
    private int count;

    public SpriteBatch()
    {
        // Two triangles for each sprite.
        ReadOnlySpan<byte> square = [0, 1, 2, 0, 2, 3];
        for (var i = 0; i < order.Length; i++)
            order[i] = (ushort)(i / square.Length * 4 + square[i % square.Length]);
    }

    /// <param name="canvas">Receives the waiting sprites if this one can't join them.</param>
    /// <param name="from">The shader of the sprite's page.</param>
    /// <param name="look">Applied after the tint.</param>
    /// <param name="source">In the page's pixels.</param>
    /// <param name="place">From the coordinates of <paramref name="area"/> to the canvas's pixels.</param>
    public void Add(
        SKCanvas canvas, SKShader from, SKColorFilter? look, Color tint, in SKRect source, in SKRect area, in Matrix3x2 place)
    {
        if (from != page || look != filter || count == MostSprites)
        {
            Draw(canvas);
            page = from;
            filter = look;
            paint.Shader = page;
            paint.ColorFilter = filter;
        }

        var corner = Vector2.Transform(new Vector2(area.Left, area.Top), place);
        var right = new Vector2(place.M11, place.M12) * area.Width;
        var down = new Vector2(place.M21, place.M22) * area.Height;
        var first = count++ * 4;
        corners[first] = corner;
        corners[first + 1] = corner + right;
        corners[first + 2] = corner + right + down;
        corners[first + 3] = corner + down;
        pixels[first] = new Vector2(source.Left, source.Top);
        pixels[first + 1] = new Vector2(source.Right, source.Top);
        pixels[first + 2] = new Vector2(source.Right, source.Bottom);
        pixels[first + 3] = new Vector2(source.Left, source.Bottom);
        colors.AsSpan(first, 4).Fill(tint.ToSkia());
    }

    /// <summary>Draws the waiting sprites. Call before drawing anything else or changing the canvas's clip or layer.</summary>
    public void Draw(SKCanvas canvas)
    {
        if (count == 0)
            return;

        canvas.ResetMatrix();
        fixed (Vector2* places = corners, sources = pixels)
        fixed (SKColor* tints = colors)
        fixed (ushort* indices = order)
        {
            var vertices = MakeVertices(Triangles, count * 4, places, sources, tints, count * 6, indices);
            DrawVertices(canvas.Handle, vertices, SKBlendMode.Modulate, paint.Handle);
            Release(vertices);
        }

        // The page may be freed before the next sprite comes.
        paint.Shader = null;
        page = null;
        count = 0;
    }

    public void Dispose() => paint.Dispose();

    // The native calls behind SkiaSharp's SKVertices, which would leave an object to the garbage collector for each batch.
    [LibraryImport("libSkiaSharp", EntryPoint = "sk_vertices_make_copy")]
    private static partial nint MakeVertices(
        int mode, int count, Vector2* places, Vector2* sources, SKColor* colors, int indexCount, ushort* indices);

    [LibraryImport("libSkiaSharp", EntryPoint = "sk_canvas_draw_vertices")]
    private static partial void DrawVertices(nint canvas, nint vertices, SKBlendMode mode, nint paint);

    [LibraryImport("libSkiaSharp", EntryPoint = "sk_vertices_unref")]
    private static partial void Release(nint vertices);
}
