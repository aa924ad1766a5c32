using System.IO.Compression;

namespace Tarrowind.LocalServer.Services;

/// <summary>
/// Bundles that games download: each folder of <c>content/server/bundles</c>, as a zip archive of the same name.
/// </summary>
internal sealed class BundlesService(string content) : IService
{
    public string Prefix => "/bundles";

    public IEnumerable<Route> Routes => Directory.GetDirectories(Path.Combine(content, "bundles"))
        .Select(folder => Route.Download($"{Path.GetFileName(folder)}.zip", _ => new Response(Pack(folder), "application/zip")));

    private static byte[] Pack(string folder)
    {
        var archive = new MemoryStream();
        ZipFile.CreateFromDirectory(folder, archive);
        return archive.ToArray();
    }
}
