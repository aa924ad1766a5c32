namespace Tarrowind.Clans.Chat;

/// <summary>
/// Loads a list anew when the player pulls it beyond its start, or turns the wheel on there. It is a component of that list.
/// </summary>
public sealed class PullToRefresh : Component, IDragHandler, IWheelHandler, ILateUpdate
{
    /// <summary>Units that the content gives way. The pointer has to go more than twice as far, half a list's height.</summary>
    private const float ReloadOffset = 50;

    /// <summary>Units of pull for a notch of the wheel, and how many of them a second takes back.</summary>
    private const float WheelPull = 21, WheelSlack = 40;

    private readonly ScrollView scroll;
    private readonly CircleLoader loader = new() { Floating = true };

    /// <summary>1 where a pull moves the content up.</summary>
    private readonly int outwards;

    private RefreshState state;
    private bool isDragged;
    private float wheeled;

    public PullToRefresh(ScrollView scroll)
    {
        this.scroll = scroll;
        outwards = scroll is LongList { Direction: ListDirection.Up } ? 1 : -1;
        loader.Anchor = (outwards > 0 ? Anchor.Bottom : Anchor.Top).Astride;
        loader.Position = new Vector2(0, outwards * ReloadOffset / 2);
        scroll.Add(loader);
    }

    /// <summary>The listener ends it with <see cref="FinishRefresh"/>. Until then the list stands still.</summary>
    public event Action? OnRefreshStarted;

    private enum RefreshState
    {
        Default,
        OnRefresh,

        /// <summary>Done, but the pull that began it goes on.</summary>
        Refreshed,
    }

    public bool OnRefresh => state == RefreshState.OnRefresh;

    public void FinishRefresh()
    {
        if (!OnRefresh)
            return;

        (state, scroll.CanScroll) = (RefreshState.Refreshed, true);
        loader.Hide();
    }

    public void LateUpdate()
    {
        if (state == RefreshState.Refreshed && !isDragged && wheeled == 0)
            state = RefreshState.Default;

        var pull = state != RefreshState.Default ? 0 : isDragged ? scroll.Offset.Y * outwards : wheeled;
        wheeled = MathF.Max(0, wheeled - WheelSlack * Stage.Clock.RealDelta);
        if (pull >= ReloadOffset)
        {
            state = RefreshState.OnRefresh;
            scroll.CanScroll = false;
            wheeled = WheelPull;
            loader.Show();
            OnRefreshStarted?.Invoke();
        }

        // It comes in over the second half of the way.
        if (!loader.IsWork)
            loader.Alpha = Math.Clamp(pull / ReloadOffset * 2 - 1, 0, 1);
    }

    bool IDragHandler.Follows(Vector2 pull) => false;

    void IDragHandler.DragBegan(PointerEvent pointer) => isDragged = true;

    void IDragHandler.DragEnded(PointerEvent pointer) => isDragged = false;

    bool IWheelHandler.Wheeled(Vector2 notches, PointerEvent pointer)
    {
        var turned = -notches.Y * outwards;
        if (turned <= 0 || scroll.IsGliding || scroll.Offset.Y * outwards < -1)
            return false;

        wheeled = MathF.Min(wheeled + turned * WheelPull, state == RefreshState.Default ? ReloadOffset : WheelPull);
        return true;
    }

    protected override void OnDisabled() => (isDragged, wheeled) = (false, 0);
}
