/*
 * Sets up an OpenGL context on a hidden SDL window and wraps the window's framebuffer in a Skia
 * surface, so that drawing can be timed on the graphics card. A frame calls Use, draws on Canvas,
 * and ends with Finish. Card is shared with the painters that draw here.
 */
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Tarrowind.Bench;

/// <summary>An invisible window for drawing on the graphics card, even on a machine without a screen.</summary>
internal sealed unsafe class HiddenWindow : IDisposable
{
    private readonly SDL_Window* window;
    private readonly SDL_GLContextState* openGl;
    private readonly GRBackendRenderTarget target;
    private readonly SKSurface surface;
    private readonly delegate* unmanaged<void> finish;

    public HiddenWindow(int width, int height)
    {
        Heaps.StaySmall();
        // Must come before SDL_Init, which picks the driver. SDL tries them in this order, so
        // offscreen is only the last resort.
        SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "wayland,x11,windows,cocoa,offscreen"u8);
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new InvalidOperationException($"There is no way to draw: {SDL_GetError()}");

        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 0);
        window = Open(width, height);
        openGl = SDL_GL_CreateContext(window);
        // Looked up only now, as the lookup needs a loaded OpenGL library and a current context.
        finish = (delegate* unmanaged<void>)SDL_GL_GetProcAddress("glFinish"u8);
        // Answers 0 for EGL names, so that Skia takes those functions as absent.
        using var calls = GRGlInterface.Create(static name => name.StartsWith("egl") ? 0 : SDL_GL_GetProcAddress(name));
        Card = GRContext.CreateGl(calls, Painter.CardOptions);
        var screen = new GRGlFramebufferInfo(0, SKColorType.Rgba8888.ToGlSizedFormat());
        target = new GRBackendRenderTarget(width, height, sampleCount: 0, stencilBits: 0, screen);
        // OpenGL counts the rows of a window from the bottom, so any other origin would turn the
        // picture upside down.
        surface = SKSurface.Create(Card, target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
    }

    public GRContext Card { get; }

    public SKCanvas Canvas => surface.Canvas;

    public static SDL_Window* Open(int width, int height) =>
        SDL_CreateWindow("Bench", width, height, SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_HIDDEN);

    /// <summary>Makes this window's OpenGL context current. Call it before drawing, as other code uses OpenGL too.</summary>
    public void Use()
    {
        SDL_GL_MakeCurrent(window, openGl);
        // Skia remembers the OpenGL state it has set. This makes it forget that, as other code may
        // have changed the state.
        Card.ResetContext();
    }

    /// <summary>Waits until the card has drawn everything.</summary>
    public void Finish()
    {
        // Hands over the commands that Skia still holds. Without this, glFinish would not wait for
        // them.
        Card.Flush();
        finish();
    }

    public void Dispose()
    {
        // Skia frees its OpenGL objects below, which needs their context to be current. The
        // context and the window therefore go last.
        Use();
        surface.Dispose();
        target.Dispose();
        Card.Dispose();
        SDL_GL_DestroyContext(openGl);
        SDL_DestroyWindow(window);
    }
}
