namespace Tarrowind.LocalServer.Services;

/// <summary>
/// The web pages that the game links to: each file of <c>content/server/pages</c>, inserted into <c>page.html</c>.
/// </summary>
internal sealed class Pages(string content) : IService
{
    public string Prefix => "/pages";

    public IEnumerable<Route> Routes => Directory.GetFiles(Path.Combine(content, "pages"), "*.html")
        .Select(file => Path.GetFileNameWithoutExtension(file))
        .Select(name => Route.Download(name, _ => Show(name)));

    public Response Show(string name) => Response.Html(File.ReadAllText(Path.Combine(content, "page.html"))
        .Replace("{page}", File.ReadAllText(Path.Combine(content, "pages", $"{name}.html"))));
}
