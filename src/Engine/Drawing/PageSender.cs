using System.Diagnostics;

namespace Tarrowind.Engine.Drawing;

/// <summary>Sends pages to the graphics card, but no more of them in a frame than it has time for.</summary>
/// <param name="card">Null on the processor, which waits for every page.</param>
internal sealed class PageSender(GRContext? card)
{
    /// <summary>Frames for which pages wait for one with time to spare. A slow machine may never have one.</summary>
    private const int LongestPutOff = 5;

    /// <summary>Once a frame has taken this long, it sends no further page.</summary>
    private static readonly TimeSpan timeToSend = TimeSpan.FromMilliseconds(4);

    private readonly Stopwatch painting = new();
    private TimeSpan timeLeft;
    private bool hasPutOff;
    private int framesPutOff;

    /// <summary>However long it takes: nothing may be left out of the first picture, nor out of a backdrop.</summary>
    public bool SendsAll { get; set; }

    /// <summary>Pictures were left out of this frame, as they are still being drawn.</summary>
    public bool HasLeftOut { get; private set; }

    /// <param name="spent">How long the frame has taken so far.</param>
    public void BeginFrame(TimeSpan spent)
    {
        painting.Restart();
        timeLeft = timeToSend - spent;
        framesPutOff = hasPutOff ? framesPutOff + 1 : 0;
        hasPutOff = false;
        HasLeftOut = false;
    }

    /// <param name="isShrunk">With smaller copies, if there is time to send them.</param>
    /// <returns>Null while the page is on its way: a picture comes a few frames late rather than halt a window.</returns>
    public SKImage? ImageOf(Page page, bool isShrunk = false)
    {
        if (card == null || SendsAll || page.IsOnCard(isShrunk))
            return page.Image(card, isShrunk);
        if (page.IsDrawn && (painting.Elapsed < timeLeft || framesPutOff >= LongestPutOff))
        {
            framesPutOff = 0;
            // It only lacks the smaller copies. The card makes them after the painting, unmeasured, so one page a frame must do.
            if (page.IsOnCard())
                timeLeft = TimeSpan.Zero;
            return page.Image(card, isShrunk);
        }

        hasPutOff |= page.IsDrawn;
        if (page.IsOnCard())
            return page.Image(card);
        page.Prepare();
        HasLeftOut = true;
        return null;
    }
}
