namespace Tarrowind.LocalServer.Services;

/// <summary>Returns the time, with a check value that ties it to the client's request.</summary>
internal sealed class TimeService(string apiKey, TimeProvider time) : IService
{
    public string Prefix => "/time";

    public IEnumerable<Route> Routes => [new("GET", "api/gettime", GetTime)];

    private Response GetTime(Request request)
    {
        var now = time.Now.ToString(CultureInfo.InvariantCulture);
        return Response.Json(new()
        {
            ["action"] = "gettime",
            ["error_code"] = 0,
            ["response"] = new JsonObject { ["time"] = now, ["out_key"] = request.CheckValue(now + request.RandKey + apiKey) },
        });
    }
}
