/*
 * Fades a full cover in, runs the change of scene while it is opaque, then fades it out and
 * switches itself off.
 */
using Tarrowind.Engine.Drawing;
using Tarrowind.Engine.Interface;
using Tarrowind.Engine.Time;
using Tarrowind.GameCore.Ui.Kit;

namespace Tarrowind.Bulwarth.Shell;

/// <summary>Hides the stage while its scene changes.</summary>
public sealed class Curtain : Canvas
{
    private const float FallSeconds = 0.3f, RiseSeconds = 0.45f;

    private bool isFalling;

    /// <summary>
    /// Starts unseen and inactive. Once active, it takes hits at every point, so the scene beneath
    /// can't be clicked.
    /// </summary>
    public Curtain() => (Alpha, Active, TakesHits, HitShape) = (0, false, true, static _ => true);

    /// <summary>Once, however often it is asked for while it falls.</summary>
    public void Fall(Action change)
    {
        if (isFalling)
            return;
        isFalling = Active = true;
        // Stops a rise still under way, which would pull Alpha back towards 0.
        this.KillTweens();
        this.FadeTo(1, FallSeconds).InRealTime().OnEnd(() =>
        {
            isFalling = false;
            change();
            this.FadeTo(0, RiseSeconds).InRealTime().OnEnd(() => Active = false);
        });
    }

    protected override void Draw(Painter painter) => painter.Fill(Visible, Theme.Outline);
}
