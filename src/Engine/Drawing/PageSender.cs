using System.Diagnostics;

namespace Tarrowind.Engine.Drawing;

/// <summary>Sends pages to the graphics card, spread over several frames if they take too long.</summary>
/// <param name="card">Null to draw on the processor, which waits for every page.</param>
internal sealed class PageSender(GRContext? card)
{
    /// <summary>Frames after which a page is sent even if there's no time to spare: a slow machine may never have any.</summary>
    private const int LongestPutOff = 5;

    /// <summary>Once a frame has taken this long, further pages wait.</summary>
    private static readonly TimeSpan timeToSend = TimeSpan.FromMilliseconds(4);

    private readonly Stopwatch painting = new();
    private TimeSpan timeLeft;
    private bool hasPutOff;
    private int framesPutOff;

    /// <summary>Sends every page, however long it takes: nothing may be missing from the first frame or a backdrop.</summary>
    public bool SendsAll { get; set; }

    /// <summary>Whether pictures are missing from this frame, as their pages are still being drawn or not sent yet.</summary>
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

    /// <param name="isShrunk">With mipmaps, if there is time to make them.</param>
    /// <returns>Null while the page is on its way: its pictures appear a few frames late rather than halt the window.</returns>
    public SKImage? ImageOf(Page page, bool isShrunk = false)
    {
        if (card == null || SendsAll || page.IsOnCard(isShrunk))
            return page.Image(card, isShrunk);
        if (page.IsDrawn && (painting.Elapsed < timeLeft || framesPutOff >= LongestPutOff))
        {
            framesPutOff = 0;
            // Only the mipmaps are missing. How long the card takes to make them is unknown, so no other page is sent now.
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
