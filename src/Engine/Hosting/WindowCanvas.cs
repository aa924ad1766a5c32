using SDL;
using static SDL.SDL3;

namespace Tarrowind.Engine.Hosting;

/// <summary>The window's pixels, drawn by the graphics card.</summary>
internal sealed unsafe class WindowCanvas : IDisposable
{
    private readonly SDL_Window* window;
    private readonly SDL_GLContextState* openGl;

    /// <summary>
    /// Whether there is no display to hold back the frames. Each one is then finished before the next: pending ones would take
    /// 70 MB.
    /// </summary>
    private readonly bool isOffscreen = SDL_GetCurrentVideoDriver() == "offscreen";

    private GRBackendRenderTarget? target;
    private SKSurface? surface;

    public WindowCanvas(SDL_Window* window)
    {
        this.window = window;
        openGl = SDL_GL_CreateContext(window);
        if (openGl == null)
            throw new StartException($"The game needs a graphics driver with OpenGL: {SDL_GetError()}");
        // Hides the EGL functions from Skia, which can do without them. Under X11 they are found too, but crash, as the context
        // is not one of theirs.
        using var calls = GRGlInterface.Create(static name => name.StartsWith("egl") ? 0 : SDL_GL_GetProcAddress(name));
        Card = (calls == null ? null : GRContext.CreateGl(calls, Painter.CardOptions))
            ?? throw new StartException("The game needs a graphics driver with OpenGL 3 or later; this one is older.");
        HasVsync = SDL_GL_SetSwapInterval(1);
        Resize();
    }

    /// <summary>The connection to the graphics card, through which Skia draws.</summary>
    public GRContext Card { get; }

    public bool HasVsync { get; }

    public int Width { get; private set; }

    public int Height { get; private set; }

    public SKCanvas Canvas => surface!.Canvas;

    public void Resize()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(window, &width, &height);
        Width = Math.Max(1, width);
        Height = Math.Max(1, height);

        surface?.Dispose();
        target?.Dispose();
        var buffer = new GRGlFramebufferInfo(0, SKColorType.Rgba8888.ToGlSizedFormat());
        target = new GRBackendRenderTarget(Width, Height, sampleCount: 0, stencilBits: 0, buffer);
        surface = SKSurface.Create(Card, target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
    }

    /// <summary>Presents the drawn frame in the window.</summary>
    public void Show()
    {
        Card.Flush(submit: true, synchronous: isOffscreen);
        SDL_GL_SwapWindow(window);
    }

    /// <summary>A copy of what was drawn since the last <see cref="Show"/>.</summary>
    public SKBitmap Copy()
    {
        var copy = new SKBitmap(new SKImageInfo(Width, Height, SKImageInfo.PlatformColorType, SKAlphaType.Premul));
        surface!.ReadPixels(copy.Info, copy.GetPixels(), copy.RowBytes, 0, 0);
        return copy;
    }

    public void Dispose()
    {
        surface?.Dispose();
        target?.Dispose();
        Card.Dispose();
        SDL_GL_DestroyContext(openGl);
    }
}
