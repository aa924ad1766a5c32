using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Tarrowind.Engine.Hosting;

/// <summary>The window's pixels, drawn by the graphics card.</summary>
internal sealed unsafe class WindowCanvas : IDisposable
{
    /// <summary>More than a frame leaves under way.</summary>
    private const int RinsingPasses = 8;

    /// <summary>Five minutes, in which nearly all shaders are compiled.</summary>
    private const int FramesBetweenReleases = 18000;

    private readonly SDL_Window* window;
    private readonly SDL_GLContextState* openGl;

    /// <summary>What is painted for rinsing. Only software OpenGL needs one.</summary>
    private readonly SKSurface? dot;
    private GRBackendRenderTarget? target;
    private SKSurface? surface;
    private int frame;

    public WindowCanvas(SDL_Window* window)
    {
        this.window = window;
        openGl = SDL_GL_CreateContext(window);
        if (openGl == null)
            throw new StartException($"The game needs a graphics driver with OpenGL: {SDL_GetError()}");
        // Under X11 the EGL calls are found too, but crash, as the context is not one of theirs. Skia can do without them.
        using var calls = GRGlInterface.Create(static name => name.StartsWith("egl") ? 0 : SDL_GL_GetProcAddress(name));
        Card = (calls == null ? null : GRContext.CreateGl(calls, Painter.CardOptions))
            ?? throw new StartException("The game needs a graphics driver with OpenGL 3 or later; this one is older.");
        if (Renderer().Contains("llvmpipe"))
            dot = SKSurface.Create(Card, budgeted: false, new SKImageInfo(1, 1, SKColorType.Rgba8888));
        HasVsync = SDL_GL_SetSwapInterval(1);
        Resize();
    }

    /// <summary>What draws.</summary>
    public GRContext Card { get; }

    public bool HasVsync { get; }

    public int Width { get; private set; }

    public int Height { get; private set; }

    public SKCanvas Canvas => surface!.Canvas;

    public void Resize()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(window, &width, &height);
        (Width, Height) = (Math.Max(1, width), Math.Max(1, height));

        surface?.Dispose();
        target?.Dispose();
        var buffer = new GRGlFramebufferInfo(0, SKColorType.Rgba8888.ToGlSizedFormat());
        target = new GRBackendRenderTarget(Width, Height, sampleCount: 0, stencilBits: 0, buffer);
        surface = SKSurface.Create(Card, target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
    }

    /// <summary>Hands what was drawn to the screen.</summary>
    public void Show()
    {
        Card.Flush();
        Rinse();
        SDL_GL_SwapWindow(window);
        if (dot != null && ++frame % FramesBetweenReleases == 0)
            ReleaseCompiler();
    }

    /// <summary>What was drawn since the last <see cref="Show"/>.</summary>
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
        dot?.Dispose();
        Card.Dispose();
        SDL_GL_DestroyContext(openGl);
    }

    private static string Renderer()
    {
        const uint RendererName = 0x1F01;
        var getString = (delegate* unmanaged<uint, nint>)SDL_GL_GetProcAddress("glGetString"u8);
        return Marshal.PtrToStringUTF8(getString(RendererName)) ?? "";
    }

    /// <summary>Software OpenGL keeps 7 MB for compiling shaders. It makes them anew if another one comes.</summary>
    private static void ReleaseCompiler()
    {
        var release = (delegate* unmanaged<void>)SDL_GL_GetProcAddress("glReleaseShaderCompiler"u8);
        release();
    }

    /// <summary>
    /// Software OpenGL has a queue for each pass that is under way, and empties one only to use it again. After a frame of many
    /// passes the later queues would keep its commands and textures for minutes. Empty passes take their turn in all of them.
    /// </summary>
    private void Rinse()
    {
        for (var i = 1; dot != null && i <= RinsingPasses; i++)
        {
            dot.Canvas.Clear();
            // Were they still under way, the next frame would take a queue behind theirs, which no rinse reaches.
            Card.Flush(submit: true, synchronous: i == RinsingPasses);
        }
    }
}
