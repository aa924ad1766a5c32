namespace Tarrowind.LocalServer.Clans;

/// <summary>A member's plea to their clan for some amount of a resource.</summary>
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
