/*
 * Runs a progress ring through four states, from hidden to shown and back. Show and Hide record
 * what is wanted, and act at once only if the ring is at rest or in its steady turning. Otherwise
 * the end of the running animation checks isWanted and decides where to go next. OnShow comes
 * after the first turn, which is when a ranking starts to load its next page, and OnHide after the
 * fade.
 */
namespace Tarrowind.Clans.Screens.Widgets;

/// <summary>A spinning ring. However briefly it is shown, it completes a full turn before it fades.</summary>
public sealed class CircleLoader : Widget
{
    private const float StepSeconds = 0.3f, TurnSeconds = 0.6f;

    private static readonly Color color = Color.Hex(0xD8433B);

    private LoaderState state;
    /// <summary>
    /// The latest request. It may disagree with state while an animation runs.
    /// </summary>
    private bool isWanted;
    private float turned;

    public CircleLoader()
    {
        Size = new Vector2(22);
        Alpha = 0;
    }

    /// <summary>Raised when the first turn is complete.</summary>
    public event Action? OnShow;

    /// <summary>Raised when the ring has faded out.</summary>
    public event Block? OnHide;

    private enum LoaderState
    {
        Hided,
        Showing,
        Showed,
        Hiding,
    }

    public bool IsWork => state != LoaderState.Hided;

    public void Show()
    {
        isWanted = true;
        // If the widget isn't running yet, the request is kept and OnEnabled starts the ring.
        if (state == LoaderState.Hided && IsRunning)
            StartShow();
    }

    public void Hide()
    {
        isWanted = false;
        // During Showing only the request is recorded, and CheckForRotate starts the fade after
        // the full turn.
        if (state == LoaderState.Showed)
            StartHide();
    }

    protected override void OnEnabled()
    {
        if (isWanted)
            Show();
    }

    protected override void Draw(Painter painter)
    {
        var center = Area.Center;
        var radius = Width * 0.4f;
        painter.Arc(center, radius, radius * 0.36f, 1, Theme.Outline.WithAlpha(0.15f));
        painter.World = Matrix3x2.CreateRotation(-float.DegreesToRadians(turned), center) * painter.World;
        painter.Arc(center, radius, radius * 0.36f, 0.7f, color);
    }

    private void StartShow()
    {
        state = LoaderState.Showing;
        this.FadeTo(1, StepSeconds).InRealTime();
        // Ease.InQuad ends at twice its average speed, 2 * 90 / 0.3 = 600 degrees a second. The
        // linear turn that follows runs at 360 / 0.6 = 600 as well, so the join is smooth.
        Turn(90, StepSeconds).With(Ease.InQuad).OnEnd(TurnOnce);
    }

    private void TurnOnce() => Turn(360, TurnSeconds).With(Ease.Linear).OnEnd(CheckForRotate);

    private void CheckForRotate()
    {
        if (state == LoaderState.Showing)
        {
            // Changed before the event, so that a listener calling Hide finds Showed and starts
            // the fade at once.
            state = LoaderState.Showed;
            OnShow?.Invoke();
        }

        // A listener may have begun to hide the ring.
        if (state != LoaderState.Showed)
            return;
        if (isWanted)
            TurnOnce();
        else
            StartHide();
    }

    private void StartHide()
    {
        state = LoaderState.Hiding;
        // Hide can come in the middle of a turn, and two tweens must not both write the angle.
        this.KillTweens();
        Turn(270, 2 * StepSeconds);
        // Waits 0.3 seconds and fades for 0.3, so it ends together with the last turn of 0.6.
        this.FadeTo(0, StepSeconds).After(StepSeconds).InRealTime().OnEnd(() =>
        {
            state = LoaderState.Hided;
            // Show was called during the fade. OnHide is still raised after the restart, so its
            // listeners may find IsWork true.
            if (isWanted)
                StartShow();
            OnHide.SafeInvoke();
        });
    }

    private Tween Turn(float degrees, float seconds)
    {
        // Keeps the angle from growing with each turn: 450 becomes 90, which looks the same.
        turned %= 360;
        return this.Change(() => turned, value => turned = value, turned + degrees, seconds).InRealTime();
    }
}
