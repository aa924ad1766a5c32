namespace Tarrowind.GameCore.Ui.Kit;

/// <summary>Fades in and out in real time. Hidden at first, and inactive while hidden.</summary>
public abstract class Fader : Column
{
    private readonly float seconds;

    protected Fader(float seconds)
    {
        this.seconds = seconds;
        Alpha = 0;
        Active = false;
    }

    public bool IsShown { get; private set; }

    /// <summary>Fades the widget in or out. If it isn't running yet, the change takes effect at once.</summary>
    protected void Fade(bool isShown)
    {
        if (IsShown == isShown || IsGone)
            return;
        this.KillTweens();
        IsShown = isShown;
        IsHitTestVisible = isShown;
        Active = true;
        if (IsRunning)
            this.FadeTo(isShown ? 1 : 0, seconds).InRealTime().OnEnd(() => Active = isShown);
        else
        {
            Alpha = isShown ? 1 : 0;
            Active = isShown;
        }
    }
}
