/*
 * Builds the banner list from `banners.json` on each request, and offers one download route for
 * each PNG found in the `banners` folder when `Routes` is read.
 */
namespace Tarrowind.LocalServer.Services;

/// <summary>Lists the studio's other games, from <c>content/server/banners.json</c>, and serves their icons.</summary>
internal sealed class BannersService(string content) : IService
{
    public string Prefix => "/banners";

    public IEnumerable<Route> Routes =>
    [
        Route.Get("list", List),
        .. Directory.GetFiles(Path.Combine(content, "banners"), "*.png")
            .Select(icon => Route.Download(Path.GetFileName(icon), _ => new Response(File.ReadAllBytes(icon), "image/png"))),
    ];

    /// <summary>
    /// Image and page links are both derived from `game`: the value "abc" gives `/banners/abc.png`,
    /// so the folder needs an icon of exactly that name.
    /// </summary>
    private JsonObject List(Request request) => new()
    {
        ["banners"] = JsonNode.Parse(File.ReadAllText(Path.Combine(content, "banners.json")))!.AsArray().ToJson(banner =>
            new JsonObject
            {
                ["banner_id"] = (int?)banner!["id"],
                ["img"] = $"{request.Origin}/banners/{banner["game"]}.png",
                ["link"] = $"{request.Origin}/pages/games#{banner["game"]}",
                ["name"] = (string?)banner["name"],
                ["url_shema"] = (string?)banner["game"],
            }),
    };
}
