/*
 * Turns scripted taps into presses and releases of pointer 0 by comparing their frames with the
 * stage's clock; a tap for frame 10 is released in frame 12.
 */
namespace Tarrowind.Engine.Hosting;

/// <summary>Plays the taps given on the command line.</summary>
internal sealed class TapScript(IReadOnlyList<ScriptedTap> taps) : Component, IUpdate
{
    private const int FramesDown = 2;

    public void Update()
    {
        foreach (var tap in taps)
        {
            var at = new Vector2(tap.X, tap.Y) * Stage.Screen.Step;
            if (tap.Frame == Stage.Clock.Frame)
                Stage.Input.Press(0, at);
            else if (tap.Frame + FramesDown == Stage.Clock.Frame)
                Stage.Input.Release(0, at);
        }
    }
}
