namespace Tarrowind.GameCore.Ui.Resources;

/// <summary>
/// Shows one loadable picture after the other: <c>new Picture { Components = [view = new LoadableSpriteView()] }</c>. Until one
/// is there, the picture's own sprite stands in, if it has any.
/// </summary>
public sealed class LoadableSpriteView : Component
{
    private LoadableSprite? sprite;

    public LoadableSpriteView() => Own(Disposable.Create(() => sprite?.Dispose()));

    private Picture Image => (Picture)Object;

    /// <summary>From now on the handle is this view's, which disposes it when it is no longer shown.</summary>
    public void SetSprite(LoadableSprite? next)
    {
        if (IsGone)
        {
            next?.Dispose();
            return;
        }

        Clear();
        if (next == null)
            return;
        sprite = next;
        Show(next).Forget();
    }

    private async Task Show(LoadableSprite next)
    {
        var image = await next.LoadAsync();
        if (sprite == next && !IsGone)
            Image.Image = image;
    }

    public void Clear()
    {
        sprite?.Dispose();
        sprite = null;
        Image.Image = null;
    }
}
