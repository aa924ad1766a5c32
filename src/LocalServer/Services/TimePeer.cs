namespace Tarrowind.LocalServer.Services;

/// <summary>Tells the time, with a check value that ties it to the client's question.</summary>
internal sealed class TimePeer(string apiKey, TimeProvider time) : IPeer
{
    public string Prefix => "/time";

    public IEnumerable<Route> Routes => [new("GET", "api/gettime", GetTime)];

    private Answer GetTime(Request request)
    {
        var now = time.Now.ToString(CultureInfo.InvariantCulture);
        return Answer.Json(new()
        {
            ["action"] = "gettime",
            ["error_code"] = 0,
            ["response"] = new JsonObject { ["time"] = now, ["out_key"] = request.CheckValue(now + request.RandKey + apiKey) },
        });
    }
}
