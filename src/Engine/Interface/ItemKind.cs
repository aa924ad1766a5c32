namespace Tarrowind.Engine.Interface;

/// <summary>One kind of item in a <see cref="LongList"/>.</summary>
public abstract class ItemKind
{
    internal abstract Widget Make();

    internal abstract void Show(Widget widget, int index);
}

/// <param name="make">Makes another widget for items of this kind.</param>
/// <param name="show">
/// Lets a widget show the item with this number. It may have shown another one before; in between it was inactive.
/// </param>
public sealed class ItemKind<T>(Func<T> make, Action<T, int> show) : ItemKind where T : Widget
{
    internal override Widget Make() => make();

    internal override void Show(Widget widget, int index) => show((T)widget, index);
}
