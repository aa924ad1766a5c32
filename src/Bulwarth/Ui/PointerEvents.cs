namespace Tarrowind.Bulwarth.UI.Events;

/// <summary>
/// What pointers do to a widget, as streams: <c>Components = [taps = new PointerEvents()]</c>. Where it is hit is up to the
/// widget.
/// </summary>
public sealed class PointerEvents : Component, IPressed, IHovered, IFocused
{
    private const float DefaultDpi = 72, CentimetresPerInch = 2.54f;

    public readonly Subject<PointerEvent> onClick = new(), onDown = new(), onUp = new(), onEnter = new(), onExit = new();

    /// <summary>It has got the focus of <see cref="PlayerInput"/>, or lost it.</summary>
    public readonly Subject<Unit> onSelect = new(), onDeselect = new();

    /// <summary>Nothing is told. The widget itself goes on as before.</summary>
    public bool DisableOn { get; set; }

    /// <summary>Dots of the display per centimetre, for movements that are measured in fingers' widths.</summary>
    public float Dpcm { get; set; }

    /// <summary>From the first call on, the widget can be dragged.</summary>
    public DragEvents Drag => Object.Get<DragEvents>() ?? Object.AddComponent(new DragEvents());

    protected override void OnCreated() =>
        Dpcm = (Stage.Window.DotsPerInch is > 0 and var known ? known : DefaultDpi) / CentimetresPerInch;

    void IPressed.Pressed(PointerEvent pointer) => Tell(onDown, pointer);

    void IPressed.Released(PointerEvent pointer) => Tell(onUp, pointer);

    void IPressed.Clicked(PointerEvent pointer) => Tell(onClick, pointer);

    void IHovered.Entered(PointerEvent pointer) => Tell(onEnter, pointer);

    void IHovered.Left(PointerEvent pointer) => Tell(onExit, pointer);

    void IFocused.Focused() => Tell(onSelect, Unit.Default);

    void IFocused.Unfocused() => Tell(onDeselect, Unit.Default);

    private void Tell<T>(Subject<T> stream, T happened)
    {
        if (!DisableOn)
            stream.OnNext(happened);
    }
}

public sealed class DragEvents : Component, IDragged
{
    public readonly Subject<PointerEvent> onBeginDrag = new(), onDrag = new(), onEndDrag = new();

    void IDragged.DragBegan(PointerEvent pointer) => onBeginDrag.OnNext(pointer);

    void IDragged.Dragged(PointerEvent pointer) => onDrag.OnNext(pointer);

    void IDragged.DragEnded(PointerEvent pointer) => onEndDrag.OnNext(pointer);
}
