namespace Tarrowind.LocalServer.Services;

/// <summary>Where the game's links lead: each file of <c>content/server/pages</c>, set into <c>page.html</c>.</summary>
internal sealed class Pages(string content) : IService
{
    public string Prefix => "/pages";

    public IEnumerable<Route> Routes => Directory.GetFiles(Path.Combine(content, "pages"), "*.html")
        .Select(file => Path.GetFileNameWithoutExtension(file))
        .Select(name => Route.Download(name, _ => Show(name)));

    public Response Show(string name) => Response.Html(File.ReadAllText(Path.Combine(content, "page.html"))
        .Replace("{page}", File.ReadAllText(Path.Combine(content, "pages", $"{name}.html"))));
}
