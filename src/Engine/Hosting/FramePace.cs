using static SDL.SDL3;

namespace Tarrowind.Engine.Hosting;

/// <summary>
/// Limits frames to the display's rate, and lets the processor rest between them. Vsync alone is not enough: drivers may refuse
/// it, and hidden windows do not wait for it.
/// </summary>
internal sealed class FramePace
{
    private const double Second = 1e9;

    private double next = SDL_GetTicksNS();

    /// <param name="rate">Frames a second.</param>
    public void Wait(double rate)
    {
        var step = Second / rate;
        next += step;
        var left = next - SDL_GetTicksNS();
        if (left > 0)
            SDL_DelayPrecise((ulong)left);
        else if (left < -3 * step)
            next = SDL_GetTicksNS();
    }
}
