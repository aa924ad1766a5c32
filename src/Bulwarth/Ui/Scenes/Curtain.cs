namespace Tarrowind.Bulwarth.SceneManagment;

/// <summary>Hides the stage while its scenes change.</summary>
public sealed class Curtain : Canvas
{
    private const float FallSeconds = 0.3f, RiseSeconds = 0.45f;

    /// <summary>The first frame of a scene may take so long that the player would see it jump into view.</summary>
    private const float RestSeconds = 0.1f;

    /// <summary>Whoever waits for it to have fallen. None while it does not fall.</summary>
    private TaskCompletionSource? falling;

    public Curtain()
    {
        Alpha = 0;
        Active = false;
        IsHitTarget = true;
        // While it rises, the player sees the new scene long before the last of the curtain is gone.
        HitShape = _ => falling != null || Alpha > 0.5f;
    }

    /// <summary>Ends when nothing is to be seen any more.</summary>
    public Task Fall()
    {
        if (falling != null)
            return falling.Task;
        var fallen = falling = new TaskCompletionSource();
        Active = true;
        this.KillTweens();
        this.FadeTo(1, FallSeconds).InRealTime().OnEnd(() =>
        {
            falling = null;
            Stage.Library.Art.Retire();
            fallen.SetResult();
        });
        return fallen.Task;
    }

    /// <summary>Does nothing while it is falling for another change of scenes.</summary>
    public void Rise()
    {
        if (falling == null && Active)
            RiseOverWholeScene().Forget();
    }

    protected override void Draw(Painter painter) => painter.Fill(Visible, Theme.Outline);

    /// <summary>Its rest begins anew for as long as pictures of the scene are still being drawn.</summary>
    private async Task RiseOverWholeScene()
    {
        do
        {
            this.KillTweens();
            this.FadeTo(0, RiseSeconds).After(RestSeconds).InRealTime().OnEnd(() => Active = false);
            await WaitFor(Wait.EndOfFrame);
        }
        while (falling == null && Stage.LacksPictures);
    }
}
