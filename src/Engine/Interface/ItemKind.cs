namespace Tarrowind.Engine.Interface;

/// <summary>One kind of item in a <see cref="LongList"/>.</summary>
public abstract class ItemKind
{
    internal abstract Widget Make();

    internal abstract void Show(Widget widget, int index);

    internal abstract bool IsShowing(Widget widget, int index);
}

/// <param name="make">Creates a widget for items of this kind.</param>
/// <param name="show">Makes a widget show the item at this index. The widget may have shown another one before.</param>
/// <param name="isShowing">
/// Whether the widget already belongs to the item at this index, even if the item has changed. Needed if items can move.
/// </param>
public sealed class ItemKind<T>(Func<T> make, Action<T, int> show, Func<T, int, bool>? isShowing = null) : ItemKind
    where T : Widget
{
    internal override Widget Make() => make();

    internal override void Show(Widget widget, int index) => show((T)widget, index);

    internal override bool IsShowing(Widget widget, int index) => isShowing?.Invoke((T)widget, index) ?? true;
}
