namespace Tarrowind.Engine.Interface;

/// <summary>One kind of item in a <see cref="LongList"/>.</summary>
public abstract class ItemKind
{
    internal abstract Widget Make();

    internal abstract void Show(Widget widget, int index);

    internal abstract bool IsShowing(Widget widget, int index);
}

/// <param name="make">Makes another widget for items of this kind.</param>
/// <param name="show">
/// Lets a widget show the item with this number. It may have shown another one before; in between it was inactive.
/// </param>
/// <param name="isShowing">
/// Whether the widget stands for the item with this number already, as it was or changed. Needed where the items change places.
/// </param>
public sealed class ItemKind<T>(Func<T> make, Action<T, int> show, Func<T, int, bool>? isShowing = null) : ItemKind
    where T : Widget
{
    internal override Widget Make() => make();

    internal override void Show(Widget widget, int index) => show((T)widget, index);

    internal override bool IsShowing(Widget widget, int index) => isShowing?.Invoke((T)widget, index) ?? true;
}
