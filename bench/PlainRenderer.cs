/*
 * Draws the same moving pictures as a Swarm with SDL's own renderer, as a yardstick for the
 * engine. The constructor draws the sprites into one bitmap, uploads it as a texture and notes
 * where each sprite lies. Draw then copies those areas to the swarm's places, turned for the given
 * frame, and waits for the card.
 */
using SDL;
using SkiaSharp;
using Svg.Skia;
using static SDL.SDL3;

namespace Tarrowind.Bench;

/// <summary>Draws the pictures of a <see cref="Swarm"/> without the engine, for comparison.</summary>
internal sealed unsafe class PlainRenderer : IDisposable
{
    private const int Step = DeviceScreen.SmallestStep;

    private readonly SDL_Window* window;
    private readonly SDL_Renderer* renderer;
    private readonly SDL_Texture* atlas;
    private readonly delegate* unmanaged<void> finish;
    private readonly Vector2[] places;
    private readonly SDL_FRect[] sources;

    public PlainRenderer(int width, int height, SpriteId[] sprites, int count)
    {
        places = Swarm.Places(count);
        window = HiddenWindow.Open(width, height);
        renderer = SDL_CreateRenderer(window, "opengl");
        // Follows the creation of the renderer, which brings the OpenGL context that the lookup
        // needs.
        finish = (delegate* unmanaged<void>)SDL_GL_GetProcAddress("glFinish"u8);

        // The sprites lie side by side in a single row, so their widths and gaps together, and
        // each height, must fit into 512 pixels. The gap keeps linear filtering from mixing in a
        // neighbor's edge.
        const int Size = 512, Gap = 2;
        using var page = new SKBitmap(new SKImageInfo(Size, Size, SKImageInfo.PlatformColorType, SKAlphaType.Premul));
        using var canvas = new SKCanvas(page);
        sources = new SDL_FRect[sprites.Length];
        var x = 0f;
        for (var i = 0; i < sprites.Length; i++)
        {
            using var svg = new SKSvg();
            var drawn = svg.Load(Path.Combine(Library.Folder, "art", sprites[i].Name + ".svg"))!;
            canvas.SetMatrix(SKMatrix.CreateScaleTranslation(Step, Step, x, 0));
            canvas.DrawPicture(drawn);
            sources[i] = new SDL_FRect { x = x, w = drawn.CullRect.Width * Step, h = drawn.CullRect.Height * Step };
            // Rounds up to start on a whole pixel: after a sprite 30.4 pixels wide, the next one
            // begins 33 pixels further on.
            x += MathF.Ceiling(sources[i].w) + Gap;
        }

        atlas = SDL_CreateTexture(
            renderer, SDL_PixelFormat.SDL_PIXELFORMAT_ARGB8888, SDL_TextureAccess.SDL_TEXTUREACCESS_STATIC, Size, Size);
        SDL_UpdateTexture(atlas, null, page.GetPixels(), page.RowBytes);
        // Matches the premultiplied alpha of the bitmap. Plain blending would multiply by alpha
        // twice and darken soft edges.
        SDL_SetTextureBlendMode(atlas, SDL_BlendMode.SDL_BLENDMODE_BLEND_PREMULTIPLIED);
        SDL_SetTextureScaleMode(atlas, SDL_ScaleMode.SDL_SCALEMODE_LINEAR);
    }

    public void Draw(int frame)
    {
        SDL_RenderClear(renderer);
        for (var i = 0; i < places.Length; i++)
        {
            // Goes round the sprites: with three of them, picture 4 shows the second.
            var source = sources[i % sources.Length];
            var place = places[i] * Step;
            // Places are centers, so the corner lies half a size up and left. SDL also turns the
            // picture around this center, as no other is given.
            var target = new SDL_FRect { x = place.X - source.w / 2, y = place.Y - source.h / 2, w = source.w, h = source.h };
            var degrees = Swarm.TurnOf(i, frame) * 180 / Math.PI;
            SDL_RenderTextureRotated(renderer, atlas, &source, &target, degrees, null, SDL_FlipMode.SDL_FLIP_NONE);
        }

        // SDL collects its drawing commands. They must reach OpenGL before finish can wait for
        // them.
        SDL_FlushRenderer(renderer);
        finish();
    }

    public void Dispose()
    {
        // Goes first, as destroying the renderer would also destroy its textures.
        SDL_DestroyTexture(atlas);
        SDL_DestroyRenderer(renderer);
        SDL_DestroyWindow(window);
    }
}
