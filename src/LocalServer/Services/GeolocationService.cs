namespace Tarrowind.LocalServer.Services;

/// <summary>Tells a game which country it is in. All of them are where the server is.</summary>
public sealed class GeolocationService : IService
{
    private readonly string apiKey;

    internal GeolocationService(string apiKey, string? country)
    {
        this.apiKey = apiKey;
        Country = country ?? MachineCountry();
    }

    public string Country { get; set; }

    string IService.Prefix => "/geo";

    IEnumerable<Route> IService.Routes => [Route.Download("json", Locate)];

    private Response Locate(Request request)
    {
        request.CheckApiKey("key", apiKey);
        return Response.Json(new() { ["countryCode"] = Country.ToUpperInvariant() });
    }

    // A machine without a region calls itself "IV", the invariant country.
    private static string MachineCountry() =>
        RegionInfo.CurrentRegion.TwoLetterISORegionName is { Length: 2 } code and not "IV" ? code : "US";
}
