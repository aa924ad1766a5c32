namespace Tarrowind.Engine.Drawing;

/// <summary>
/// Paints the frames. Objects paint in their own units with y up; the painter applies their position and opacity.
/// </summary>
public sealed class Painter : IDisposable
{
    /// <summary>Size of Skia's cache in bytes. Freed textures stay in it until they are stale.</summary>
    private const int CacheLimit = 12 << 20;

    private const int StaleMilliseconds = 1000;

    /// <summary>Pictures shown at less than this fraction of their area may be drawn from the page's mipmaps.</summary>
    private const float MostShrunk = 0.2f;

    private static readonly SKSamplingOptions exact = new(SKFilterMode.Nearest);

    private readonly GRContext? card;
    private readonly SKPaint paint = new() { IsAntialias = true };

    /// <summary>Not antialiased: pictures have smooth edges of their own, and this draws them twice as fast.</summary>
    private readonly SKPaint image = new();
    private readonly SKPaint fade = new();
    private readonly SKRoundRect round = new();
    private readonly Tints tints = new();
    private readonly PageSender pages;
    private readonly Stills stills = new();
    private readonly SpriteBatch batch = new();
    private SKCanvas canvas = null!;
    private SKSizeI size;
    private Matrix3x2 screen;

    /// <param name="card">The graphics card to draw with; null to draw on the processor.</param>
    public Painter(GRContext? card = null)
    {
        this.card = card;
        pages = new PageSender(card);
        card?.SetResourceCacheLimit(CacheLimit);
        SKGraphics.SetResourceCacheTotalByteLimit(CacheLimit);
    }

    /// <summary>Keeps letters in as many small textures as needed, not in one of 4 MB and one of 8 MB for emoji.</summary>
    public static GRContextOptions CardOptions => new() { GlyphCacheTextureMaximumBytes = 2 << 20, AvoidStencilBuffers = true };

    internal GRContext? Card => card;

    /// <summary>The canvas for all but batched sprites. Draws waiting sprites first, as they belong behind what's next.</summary>
    private SKCanvas Canvas
    {
        get
        {
            batch.Draw(canvas);
            return canvas;
        }
    }

    /// <summary>Whether pictures are missing from this frame, as they aren't ready yet.</summary>
    internal bool IsIncomplete => pages.HasLeftOut;

    /// <summary>Transforms units of the object that is being painted to pixels of the device screen.</summary>
    public Matrix3x2 World { get; set; }

    /// <summary>Opacity of the object that is being painted, its parents' included.</summary>
    public float Alpha { get; set; } = 1;

    /// <summary>
    /// Strength of a flash, from 0 to 1, on the pictures being painted: colours turn bright and pale, outlines stay dark.
    /// </summary>
    public float Light { get; set; }

    /// <summary>Paints a picture, stretched over the rectangle. Borders keep their width; the overhang is outside.</summary>
    public void Sprite(Sprite sprite, in Rect area, Color tint, bool isGrey = false)
    {
        if (Alpha * tint.A <= 0)
            return;

        var pixels = sprite.Pixels;
        // Draws in the picture's own pixels, so that borders keep their width when it is stretched.
        var own = Place(new Vector2(area.X, area.Top), 1 / pixels.Step);
        if (sprite.Borders is null)
        {
            var place = pixels.Place;
            var scale = area.Size / sprite.Size;
            var target = new SKRect(place.Left * scale.X, place.Top * scale.Y, place.Right * scale.X, place.Bottom * scale.Y);
            var isShrunk = MathF.Abs(own.GetDeterminant() * scale.X * scale.Y) < MostShrunk;
            Piece(pixels.Page, pixels.Source, target, own, tint, isGrey, isShrunk);
        }
        else
        {
            var over = sprite.Overhang;
            var step = pixels.Step;
            var stretched = new SKRect(
                -over.Left * step, -over.Top * step, (area.Width + over.Right) * step, (area.Height + over.Bottom) * step);
            stretched.Inflate(Pixels.Margin, Pixels.Margin);
            if (pages.ImageOf(pixels.Page) is not { } page)
                return;
            Prepare(tint, isGrey);
            Canvas.SetMatrix(ToSkia(own));
            Canvas.DrawImageLattice(page, pixels.Lattice, stretched, SKFilterMode.Linear, image);
        }
    }

    /// <summary>Paints the part of a picture that is inside the rectangle. The picture's pivot is at (0, 0).</summary>
    public void Part(Sprite sprite, in Rect part, Color tint)
    {
        var pixels = sprite.Pixels;
        var step = pixels.Step;
        var left = sprite.Pivot.X;
        var top = sprite.Size.Y - sprite.Pivot.Y;
        var piece = new SKRect(
            (part.X + left) * step, (top - part.Top) * step, (part.Right + left) * step, (top - part.Y) * step);
        if (!piece.IntersectsWith(pixels.Place))
            return;

        piece.Intersect(pixels.Place);
        var source = piece;
        source.Offset(pixels.Source.Left - pixels.Place.Left, pixels.Source.Top - pixels.Place.Top);
        Piece(pixels.Page, source, piece, Place(new Vector2(-left, top), 1 / step), tint);
    }

    public void Fill(in Rect area, Color color, float radius = 0)
    {
        if (Alpha * color.A <= 0)
            return;

        paint.Color = Faded(color);
        Canvas.SetMatrix(Matrix(new Vector2(area.X, area.Top), 1));
        Canvas.DrawRoundRect(SKRect.Create(area.Width, area.Height), radius, radius, paint);
    }

    /// <summary>Paints a line along the edge of a rounded rectangle, with half its width inside.</summary>
    public void Outline(in Rect area, Color color, float radius, float width)
    {
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = width;
        Fill(area, color, radius);
        paint.Style = SKPaintStyle.Fill;
    }

    /// <summary>Paints a fraction of a ring, clockwise from its top.</summary>
    public void Arc(Vector2 center, float radius, float width, float part, Color color)
    {
        Canvas.SetMatrix(Matrix(center, 1));
        paint.Color = Faded(color);
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = width;
        Canvas.DrawArc(new SKRect(-radius, -radius, radius, radius), -90, part * 360, false, paint);
        paint.Style = SKPaintStyle.Fill;
    }

    /// <summary>Paints letters that were laid out before, or only their outline if that has a width.</summary>
    /// <param name="top">The upper left corner of their layout.</param>
    /// <param name="outline">How far the outline reaches beyond the letters.</param>
    public void Letters(SKTextBlob letters, Vector2 top, Color color, float outline = 0)
    {
        Canvas.SetMatrix(Matrix(top, 1));
        paint.Color = Faded(color);
        // The font's letters consist of strokes that overlap. Simply filled, they would have dark spots where the strokes' smooth
        // edges meet. With a stroke of no width, Skia draws each letter as one shape, without the spots.
        paint.Style = outline > 0 ? SKPaintStyle.Stroke : SKPaintStyle.StrokeAndFill;
        paint.StrokeJoin = SKStrokeJoin.Round;
        paint.StrokeWidth = outline * 2;
        Canvas.DrawText(letters, 0, 0, paint);
        paint.Style = SKPaintStyle.Fill;
    }

    /// <summary>Until <see cref="EndClip"/> nothing is painted outside the rectangle.</summary>
    public void BeginClip(in Rect area)
    {
        Canvas.Save();
        Canvas.SetMatrix(Matrix(new Vector2(area.X, area.Top), 1));
        // An upright clip ends at whole pixels: a smooth edge would need a shader of its own for all that is painted inside.
        Canvas.ClipRect(SKRect.Create(area.Width, area.Height), SKClipOperation.Intersect, antialias: World.M12 != 0);
    }

    /// <summary>Until <see cref="EndClip"/> nothing is painted outside the rounded rectangle.</summary>
    public void BeginRoundClip(in Rect area, float radius) => ClipRound(area, radius, SKClipOperation.Intersect);

    /// <summary>Until <see cref="EndClip"/> nothing is painted inside the rounded rectangle.</summary>
    public void BeginHole(in Rect area, float radius) => ClipRound(area, radius, SKClipOperation.Difference);

    public void EndClip() => Canvas.Restore();

    /// <summary>
    /// What is painted until <see cref="EndFade"/> is shown at the current opacity as one picture: overlapping pieces don't shine
    /// through each other.
    /// </summary>
    public void BeginFade(in Rect area)
    {
        fade.Color = SKColors.White.WithAlpha((byte)(Alpha * 255));
        Canvas.SetMatrix(Matrix(new Vector2(area.X, area.Top), 1));
        Canvas.SaveLayer(SKRect.Create(area.Width, area.Height), fade);
        Alpha = 1;
    }

    public void EndFade() => Canvas.Restore();

    /// <param name="spent">How long the frame has taken so far.</param>
    internal void Begin(SKCanvas target, in Matrix3x2 deviceToTarget, TimeSpan spent)
    {
        pages.BeginFrame(spent);
        pages.SendsAll = canvas == null;
        stills.BeginFrame();
        canvas = target;
        size = target.DeviceClipBounds.Size;
        screen = deviceToTarget;
        Alpha = 1;
        card?.PurgeUnusedResources(StaleMilliseconds);
    }

    internal void End() => batch.Draw(canvas);

    /// <summary>Paints an object, then its children over it.</summary>
    internal void Paint(SceneObject painted)
    {
        if (!painted.Active || painted.Alpha <= 0)
            return;

        var outer = Alpha;
        Alpha = outer * painted.Alpha;
        World = painted.World;
        var depth = canvas.SaveCount;
        try
        {
            painted.Draw(this);
        }
        catch (Exception error)
        {
            // Hides the object from now on, as it would throw again in every frame.
            Canvas.RestoreToCount(depth);
            painted.Alpha = 0;
            painted.Stage.Report(error, painted);
            Alpha = outer;
            return;
        }

        var clip = painted.Clip;
        if (clip is { } area)
            BeginClip(area);
        painted.DrawChildren(this);
        if (clip != null)
            EndClip();
        Alpha = outer;
    }

    internal void PaintChildren(SceneObject parent)
    {
        var children = parent.Children;
        for (var i = 0; i < children.Count; i++)
            if (!children[i].IsPaintedByParent)
                Paint(children[i]);
    }

    /// <summary>Shows a snapshot of the backdrop, taken when needed. Without a graphics card, paints its layers.</summary>
    internal void PaintStill(Backdrop backdrop)
    {
        if (card == null)
        {
            PaintChildren(backdrop);
            return;
        }

        var place = backdrop.World * screen;
        var still = stills.Find(backdrop, place, size) ?? stills.Keep(backdrop, Copy(backdrop), place);
        var move = still.MoveTo(place);
        Prepare(Color.White);
        Canvas.SetMatrix(ToSkia(move));
        // On software OpenGL, overwriting instead of blending saves a tenth of a frame.
        image.BlendMode = Alpha < 1 ? SKBlendMode.SrcOver : SKBlendMode.Src;
        Canvas.DrawImage(still.Image, 0, 0, move.IsIdentity ? exact : Page.Smooth, image);
        image.BlendMode = SKBlendMode.SrcOver;
    }

    /// <summary>Call on the render thread, before the graphics card's context is disposed.</summary>
    public void Dispose()
    {
        stills.Dispose();
        batch.Dispose();
    }

    /// <summary>Paints the object's children alone, on a picture as large as the target.</summary>
    private SKImage Copy(SceneObject parent)
    {
        var target = Canvas;
        var alpha = Alpha;
        var sentAll = pages.SendsAll;
        var info = new SKImageInfo(size.Width, size.Height, SKColorType.Rgba8888);
        using var surface = SKSurface.Create(card, budgeted: false, info);
        canvas = surface.Canvas;
        Alpha = 1;
        pages.SendsAll = true;
        Canvas.Clear(SKColors.Black);
        PaintChildren(parent);
        batch.Draw(canvas);
        canvas = target;
        Alpha = alpha;
        pages.SendsAll = sentAll;
        return surface.Snapshot();
    }

    /// <summary>Paints a piece of a page, stretched over an area. On the graphics card, it joins others in a batch.</summary>
    /// <param name="own">From the area's coordinates to the target's pixels.</param>
    private void Piece(
        Page page, in SKRect source, in SKRect area, in Matrix3x2 own, Color tint, bool isGrey = false, bool isShrunk = false)
    {
        if (pages.ImageOf(page, isShrunk) is not { } pixels)
            return;

        // The page may not have its mipmaps yet.
        isShrunk &= card == null || page.IsOnCard(isShrunk: true);
        if (page.Shader(isShrunk) is { } shader)
        {
            var (color, look) = isGrey ? (Color.White, Tints.Grey) : (tint, tints.For(Color.White, Light));
            batch.Add(canvas, shader, look, color.WithAlpha(tint.A * Alpha), source, area, own);
            return;
        }

        Prepare(tint, isGrey);
        Canvas.SetMatrix(ToSkia(own));
        Canvas.DrawImage(pixels, source, area, isShrunk ? Page.Shrunk : Page.Smooth, image);
    }

    private void Prepare(Color tint, bool isGrey = false)
    {
        image.Color = Color.White.WithAlpha(tint.A * Alpha).ToSkia();
        image.ColorFilter = isGrey ? Tints.Grey : tints.For(tint, Light);
    }

    private SKColor Faded(Color color) => color.WithAlpha(color.A * Alpha).ToSkia();

    private void ClipRound(in Rect area, float radius, SKClipOperation operation)
    {
        Canvas.Save();
        Canvas.SetMatrix(Matrix(new Vector2(area.X, area.Top), 1));
        round.SetRect(SKRect.Create(area.Width, area.Height), radius, radius);
        Canvas.ClipRoundRect(round, operation, true);
    }

    private SKMatrix Matrix(Vector2 origin, float scale) => ToSkia(Place(origin, scale));

    /// <summary>Transforms Skia's coordinates, with y down from the given local point, to the target's pixels.</summary>
    private Matrix3x2 Place(Vector2 origin, float scale) =>
        new Matrix3x2(scale, 0, 0, -scale, origin.X, origin.Y) * World * screen;

    private static SKMatrix ToSkia(in Matrix3x2 m) => new(m.M11, m.M21, m.M31, m.M12, m.M22, m.M32, 0, 0, 1);
}
