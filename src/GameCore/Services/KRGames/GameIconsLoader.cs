using SkiaSharp;
using Tarrowind.GameCore.Networking;

namespace Tarrowind.GameCore.Services.KRGames;

/// <summary>The banners' icons: in memory by their address, on the disk by their banner, and else from the server.</summary>
internal sealed class GameIconsLoader(GCBehaviour root, Deployment deployment)
{
    private const int DownloadSeconds = 5;

    private readonly Dictionary<string, Task<Reply<Sprite>>> iconLoadingByUrl = [];
    private readonly DataFolder folder = root.Stage.Platform.Folder;
    private readonly Art art = root.Stage.Library.Art;

    /// <summary>The banner's icon has come from the server and is on the disk.</summary>
    public event Action<BannerData>? Downloaded;

    /// <param name="forceUpdate">Ignores the file. An icon that is in memory or on its way is taken all the same.</param>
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

    /// <returns>Null when the bytes are no picture. The file stays as it is then.</returns>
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
