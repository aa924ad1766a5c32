using SkiaSharp;
using Tarrowind.GameCore.Networking;

namespace Tarrowind.GameCore.Services.KRGames;

/// <summary>Loads the banners' icons from memory (by address), else from the disk (by banner), else from the server.</summary>
internal sealed class GameIconsLoader(GCBehaviour root, Deployment deployment)
{
    private const int DownloadSeconds = 5;

    private readonly Dictionary<string, Task<Reply<Sprite>>> iconLoadingByUrl = [];
    private readonly DataFolder folder = root.Stage.Platform.Folder;
    private readonly Art art = root.Stage.Library.Art;

    /// <summary>Raised when a banner's icon has been downloaded.</summary>
    public event Action<BannerData>? Downloaded;

    /// <param name="forceUpdate">Ignores the saved file, but not an icon that is in memory or already loading.</param>
    public Task<Reply<Sprite>> LoadIcon(BannerData banner, bool forceUpdate) =>
        iconLoadingByUrl.GetValueOrDefault(banner.ImagePath) ?? (iconLoadingByUrl[banner.ImagePath] = Load(banner, forceUpdate));

    private async Task<Reply<Sprite>> Load(BannerData banner, bool forceUpdate)
    {
        var file = $"KRGamesIcons/{banner.BannerId}.png";
        var kept = await folder.InBackground(() => !forceUpdate && folder.TryRead(file) is { } bytes ? art.Read(bytes) : null);
        if (kept != null)
            return kept;

        var request = new NetworkBytesRequest(deployment.Resolve(banner.ImagePath)) { RequestTimeout = DownloadSeconds };
        var download = await root.Stage.Unloading.BlockUnload(request.Send(root));
        if (download.Value is { } picture && await folder.InBackground(() => Keep(file, picture)) is { } icon)
        {
            Downloaded?.Invoke(banner);
            return icon;
        }

        // The next caller tries again.
        iconLoadingByUrl.Remove(banner.ImagePath);
        return Failure.Unknown;
    }

    /// <returns>Null if the bytes aren't a picture. The file is then left as it was.</returns>
    private Sprite? Keep(string file, byte[] picture)
    {
        using var image = picture.Length > 0 ? SKImage.FromEncodedData(picture) : null;
        if (image == null || art.Read(picture) is not { } icon)
            return null;
        using var png = image.Encode(SKEncodedImageFormat.Png, 100);
        if (png != null)
            folder.Write(file, png.AsSpan());
        return icon;
    }
}
