namespace Tarrowind.Clans.Chat;

/// <summary>
/// Reloads a list when the player pulls it beyond its start, or keeps turning the wheel there. Add it to that list.
/// </summary>
public sealed class PullToRefresh : Component, IDragHandler, IWheelHandler, ILateUpdate
{
    /// <summary>Units by which the content must be pulled. The pointer has to move more than twice as far.</summary>
    private const float ReloadOffset = 50;

    /// <summary>Units pulled by each notch of the wheel, and units taken back per second.</summary>
    private const float WheelPull = 21, WheelSlack = 40;

    private readonly ScrollView scroll;
    private readonly CircleLoader loader = new() { Floating = true };

    /// <summary>1 if a pull moves the content up, -1 if down.</summary>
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

    /// <summary>The listener must call <see cref="FinishRefresh"/>. Until then, the list can't be scrolled.</summary>
    public event Action? OnRefreshStarted;

    private enum RefreshState
    {
        Default,
        OnRefresh,

        /// <summary>The refresh is done, but the player is still pulling.</summary>
        Refreshed,
    }

    public bool OnRefresh => state == RefreshState.OnRefresh;

    public void FinishRefresh()
    {
        if (!OnRefresh)
            return;

        state = RefreshState.Refreshed;
        scroll.CanScroll = true;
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

        // The loader fades in over the second half of the pull.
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

    protected override void OnDisabled()
    {
        isDragged = false;
        wheeled = 0;
    }
}
