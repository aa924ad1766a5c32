using Tarrowind.Bundler;
using Tarrowind.Engine.Hosting;

namespace Tarrowind.GameCore.Ui.Resources;

/// <summary>
/// A picture that is loaded only while it is shown. Each user takes a <see cref="TransientInstance"/>, and disposes it to release
/// the picture. That works even before the picture has loaded.
/// </summary>
public abstract class LoadableSprite : IDisposable
{
    private Task<Sprite?>? loading;
    private bool isLoaded, isDisposed;

    /// <summary>A new handle to the same picture, for another view.</summary>
    public abstract LoadableSprite TransientInstance { get; }

    /// <returns>Null if there is no such picture, or this handle was disposed before it had loaded.</returns>
    public Task<Sprite?> LoadAsync(Stage stage) => loading ??= Load(stage);

    public void Dispose()
    {
        if (isLoaded && !isDisposed)
            DoRelease();
        isDisposed = true;
    }

    protected abstract Task<Sprite?> DoLoad(Stage stage);

    /// <summary>Releases what <see cref="DoLoad"/> has loaded. Called at most once, after loading is done.</summary>
    protected abstract void DoRelease();

    private async Task<Sprite?> Load(Stage stage)
    {
        if (isDisposed)
            return null;
        var sprite = await DoLoad(stage);
        isLoaded = true;
        if (!isDisposed)
            return sprite;
        DoRelease();
        return null;
    }
}

/// <summary>One of the game's own pictures, which are always available.</summary>
public sealed class DirectReferenceSprite(SpriteId sprite) : LoadableSprite
{
    public override LoadableSprite TransientInstance => new DirectReferenceSprite(sprite);

    protected override Task<Sprite?> DoLoad(Stage stage) => Task.FromResult(stage.Library.Art.Find(sprite));

    protected override void DoRelease() { }
}

/// <summary>A picture from a bundle. The bundle stays loaded while the picture is shown.</summary>
public sealed class LoadableSingleSprite(BundlerManager bundler, BundleInfo info, string name) : LoadableSprite
{
    private AssetBundleProxy? bundle;

    public override LoadableSprite TransientInstance => new LoadableSingleSprite(bundler, info, name);

    protected override async Task<Sprite?> DoLoad(Stage stage)
    {
        bundle = (await bundler.LoadAssetBundle(info)).Value;
        return bundle == null ? null : await bundle.LoadSprite(name, stage);
    }

    protected override void DoRelease() => bundler.UnloadAssetBundle(bundle);
}
