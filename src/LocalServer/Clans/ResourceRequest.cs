namespace Tarrowind.LocalServer.Clans;

/// <summary>A member's request to their clan for a resource. Variables say "plea", as "request" is the HTTP request.</summary>
internal sealed class ResourceRequest
{
    public long Id { get; init; }
    public long ClanId { get; init; }
    public string PlayerId { get; init; } = "";
    public long ResourceType { get; init; }
    public long ResourceId { get; init; }
    public double Value { get; init; }
    public double Collected { get; set; }
    public long Expires { get; init; }

    public bool IsFilled => Collected >= Value;
}
