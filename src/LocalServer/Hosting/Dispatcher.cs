using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Features;

namespace Tarrowind.LocalServer.Hosting;

/// <summary>
/// Takes each request to its route: reads its fields, runs the command as one transaction, and sends the response.
/// </summary>
internal sealed class Dispatcher(
    IService[] services, Database database, Faults faults, RequestLog? received, Action<string> log)
    : IHttpApplication<HttpContext>
{
    private readonly Dictionary<string, Route> routes = services
        .SelectMany(service => service.Routes, (service, route) => ($"{route.Method} {service.Prefix}/{route.Path}", route))
        .ToDictionary();

    private string? lastFailedPreparation;

    public HttpContext CreateContext(IFeatureCollection features) => new DefaultHttpContext(features);

    public void DisposeContext(HttpContext context, Exception? exception)
    {
    }

    public async Task ProcessRequestAsync(HttpContext context)
    {
        var path = context.Request.Path.Value!.TrimEnd('/');
        if (await Respond(context, path) is not { } answer)
        {
            context.Abort();
            return;
        }

        context.Response.StatusCode = answer.Status;
        context.Response.ContentType = answer.ContentType;
        context.Response.ContentLength = answer.Body.Length;
        await context.Response.Body.WriteAsync(answer.Body);
    }

    private async Task<Response?> Respond(HttpContext context, string path)
    {
        // Rejects posts from web pages, which could reach the server inside the game. Only browsers send an origin.
        if (HttpMethods.IsPost(context.Request.Method) && context.Request.Headers.Origin.Count > 0)
            return Response.Text("Web pages may not post here.", StatusCodes.Status403Forbidden);

        if (!routes.TryGetValue($"{context.Request.Method} {path}", out var route))
            return Response.Text("There is nothing at this address.", StatusCodes.Status404NotFound);

        Request request;
        try
        {
            request = await Request.Read(context, route.MaxBodyBytes);
        }
        catch (RequestException error)
        {
            return Refuse(route, error);
        }

        // Takes the test's fault before recording the request: a test that has seen the request may clear its faults at once.
        var fault = faults.Take(path);
        received?.Add(new ReceivedRequest(path, request.Members));
        return fault == null
            ? Run(route, request)
            : await fault.Apply(request, () => Run(route, request), wait => faults.Hold(wait, context.RequestAborted));
    }

    private Response Run(Route route, Request request)
    {
        if (route.Prepare != null)
            Prepare(route.Prepare);
        try
        {
            return database.Transact(() => route.Run(request));
        }
        catch (RequestException error)
        {
            return Refuse(route, error);
        }
        catch (Exception failure)
        {
            log($"The server failed at {route.Path}: {failure}");
            return Response.ServerError;
        }
    }

    /// <summary>Runs work that is due for all players. If it fails, the player's own command must still run.</summary>
    private void Prepare(Action work)
    {
        try
        {
            database.Transact(work);
        }
        catch (Exception failure)
        {
            // Logs a repeated failure only once: the work is tried again before each command.
            if (failure.Message != lastFailedPreparation)
                log($"The server failed at what was due: {failure}");
            lastFailedPreparation = failure.Message;
        }
    }

    private static Response Refuse(Route route, RequestException error) =>
        route.RefusesByStatus ? Response.Text(error.Message, error.Status) : Response.Failure(error.Code, error.Message);
}
