namespace Tarrowind.Bulwarth.UI.Events;

/// <summary>
/// Turns a widget's pointer events into streams: <c>Components = [taps = new PointerEvents()]</c>. The widget still decides where
/// it can be hit.
/// </summary>
public sealed class PointerEvents : Component, IPressHandler, IHoverHandler, IFocusable
{
    private const float DefaultDpi = 72, CentimetresPerInch = 2.54f;

    public readonly Subject<PointerEvent> onClick = new(), onDown = new(), onUp = new(), onEnter = new(), onExit = new();

    /// <summary>Raised when the widget gets or loses the focus of <see cref="PlayerInput"/>.</summary>
    public readonly Subject<Unit> onSelect = new(), onDeselect = new();

    /// <summary>Mutes all streams except those of <see cref="Drag"/>. The widget itself still reacts.</summary>
    public bool DisableOn { get; set; }

    /// <summary>Dots of the display per centimetre, for movements measured in finger widths.</summary>
    public float Dpcm { get; set; }

    /// <summary>The first access makes the widget draggable.</summary>
    public DragEvents Drag => Object.Get<DragEvents>() ?? Object.AddComponent(new DragEvents());

    protected override void OnCreated() =>
        Dpcm = (Stage.Window.DotsPerInch is > 0 and var known ? known : DefaultDpi) / CentimetresPerInch;

    void IPressHandler.Pressed(PointerEvent pointer) => Tell(onDown, pointer);

    void IPressHandler.Released(PointerEvent pointer) => Tell(onUp, pointer);

    void IPressHandler.Clicked(PointerEvent pointer) => Tell(onClick, pointer);

    void IHoverHandler.Entered(PointerEvent pointer) => Tell(onEnter, pointer);

    void IHoverHandler.Left(PointerEvent pointer) => Tell(onExit, pointer);

    void IFocusable.Focused() => Tell(onSelect, Unit.Default);

    void IFocusable.Unfocused() => Tell(onDeselect, Unit.Default);

    private void Tell<T>(Subject<T> stream, T happened)
    {
        if (!DisableOn)
            stream.OnNext(happened);
    }
}

public sealed class DragEvents : Component, IDragHandler
{
    public readonly Subject<PointerEvent> onBeginDrag = new(), onDrag = new(), onEndDrag = new();

    void IDragHandler.DragBegan(PointerEvent pointer) => onBeginDrag.OnNext(pointer);

    void IDragHandler.Dragged(PointerEvent pointer) => onDrag.OnNext(pointer);

    void IDragHandler.DragEnded(PointerEvent pointer) => onEndDrag.OnNext(pointer);
}
