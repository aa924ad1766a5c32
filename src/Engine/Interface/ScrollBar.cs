namespace Tarrowind.Engine.Interface;

/// <summary>
/// Shows which part of its scroll view's content is in sight, and scrolls it when dragged. It is hidden if everything fits, and
/// fades out when the content has come to rest and the mouse is elsewhere.
/// </summary>
public class ScrollBar : Control, IDragHandler, IBeforeLayout
{
    private const float LeastHandle = 20;
    private const float RestSeconds = 0.8f, FadeSeconds = 0.25f;

    private readonly Widget handle;
    private readonly int axis;

    /// <summary>The handle's length, and how far from its start the pointer holds it, as fractions of the bar.</summary>
    private float length = 1, grip;

    private float part, restSeconds;

    /// <param name="handle">The part that can be dragged.</param>
    /// <param name="isHorizontal">Puts the bar along the lower edge of the view instead of the right one.</param>
    public ScrollBar(Widget handle, bool isHorizontal = false)
    {
        this.handle = handle;
        axis = isHorizontal ? 0 : 1;
        Anchor = isHorizontal ? Anchor.FillBottom : Anchor.FillRight;
        Add(handle);
    }

    private ScrollView View => Parent as ScrollView ?? throw new InvalidOperationException($"{this} lies on no scroll view.");

    private float HandleStart => part * (1 - length);

    bool IDragHandler.Touched(PointerEvent pointer)
    {
        // Stops the view first: while its content moves, a touch would only stop it and not press the bar.
        View.Stop();
        return false;
    }

    public override void LateUpdate()
    {
        if (Press != null)
            Follow(Press);
        base.LateUpdate();
    }

    void IBeforeLayout.BeforeLayout()
    {
        var shown = View.Size[axis];
        var all = View.ContentSize[axis];
        var now = Math.Clamp(View.Part[axis], 0, 1);
        var isUsed = now != part || State is ControlState.Hovered or ControlState.Pressed;
        part = now;
        length = Math.Clamp(MathF.Max(shown / all, LeastHandle / Size[axis]), 0, 1);
        restSeconds = isUsed ? 0 : restSeconds + Stage.Clock.RealDelta;
        IsHitTarget = all > shown;
        Alpha = IsHitTarget ? Math.Clamp(1 - (restSeconds - RestSeconds) / FadeSeconds, 0, 1) : 0;

        var least = Vector2.Zero;
        var most = Vector2.One;
        least[axis] = HandleStart;
        most[axis] = HandleStart + length;
        handle.Anchor = new Anchor(least, most, new Vector2(0.5f));
    }

    protected override void OnPressed(PointerEvent pointer)
    {
        // A press that misses the handle moves the handle's middle to the pointer.
        var beyond = PartAt(pointer) - HandleStart;
        grip = beyond >= 0 && beyond < length ? beyond : length / 2;
        Follow(pointer);
    }

    protected override void OnReleased(PointerEvent pointer) => Follow(pointer);

    private void Follow(PointerEvent pointer)
    {
        var target = View.Part;
        target[axis] = length < 1 ? Math.Clamp((PartAt(pointer) - grip) / (1 - length), 0, 1) : 0;
        View.Stop();
        View.Part = target;
    }

    private float PartAt(PointerEvent pointer) => FromScreen(pointer.Position)[axis] / Size[axis];
}
