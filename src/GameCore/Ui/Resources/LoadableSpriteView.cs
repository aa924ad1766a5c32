namespace Tarrowind.GameCore.Ui.Resources;

/// <summary>Shows a <see cref="LoadableSprite"/> in its own proportions.</summary>
public sealed class LoadableSpriteView : Picture
{
    private LoadableSprite? shown;
    private bool isCreated;

    public LoadableSpriteView(LoadableSprite? sprite = null)
    {
        shown = sprite;
        KeepsAspect = true;
        Own(Disposable.Create(() => shown?.Dispose()));
    }

    /// <summary>Takes over the handle, and disposes it when the picture is no longer shown.</summary>
    public void SetSprite(LoadableSprite? next)
    {
        if (IsGone)
        {
            next?.Dispose();
            return;
        }

        shown?.Dispose();
        shown = next;
        Image = null;
        if (isCreated)
            Show().Forget();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        isCreated = true;
        Show().Forget();
    }

    private async Task Show()
    {
        if (shown is not { } awaited)
            return;
        var image = await awaited.LoadAsync(Stage);
        if (shown == awaited && !IsGone)
            Image = image;
    }
}
