namespace Tarrowind.LocalServer.Services;

/// <summary>Tells games their country, which is always the server's.</summary>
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
