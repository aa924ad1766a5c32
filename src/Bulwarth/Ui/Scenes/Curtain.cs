namespace Tarrowind.Bulwarth.SceneManagment;

/// <summary>Hides the stage while its scenes change.</summary>
public sealed class Curtain : Canvas
{
    private const float FallSeconds = 0.3f, RiseSeconds = 0.45f;

    /// <summary>Pause before the curtain rises. A scene's first frame may take so long that players would see a jump.</summary>
    private const float RestSeconds = 0.1f;

    /// <summary>Completes when the curtain has fallen. Null unless it is falling.</summary>
    private TaskCompletionSource? falling;

    public Curtain()
    {
        Alpha = 0;
        Active = false;
        IsHitTarget = true;
        // A rising curtain lets clicks through once it's half faded, as the player can see the new scene by then.
        HitShape = _ => falling != null || Alpha > 0.5f;
    }

    /// <summary>Lowers the curtain. Completes when it hides everything.</summary>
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

    /// <summary>Raises the curtain, unless it's falling for another change of scenes.</summary>
    public void Rise()
    {
        if (falling == null && Active)
            RiseOverWholeScene().Forget();
    }

    protected override void Draw(Painter painter) => painter.Fill(Visible, Theme.Outline);

    /// <summary>Raises the curtain shortly after the scene's pictures are ready.</summary>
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
