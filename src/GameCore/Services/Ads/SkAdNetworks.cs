using System.Xml.Linq;

namespace Tarrowind.Ads;

/// <summary>Identifiers of the networks that may claim an installation on iOS. Used for packaging, not by the game.</summary>
public interface ISkAdNetworkProvider
{
    IReadOnlyList<string> Identifiers { get; }
}

public sealed record SkAdNetworkConfiguration(IReadOnlyList<string> Identifiers) : ISkAdNetworkProvider;

/// <param name="text">A property list in which each dictionary begins with an identifier.</param>
public sealed class SkAdNetworkXmlFile(string text) : ISkAdNetworkProvider
{
    public IReadOnlyList<string> Identifiers => string.IsNullOrWhiteSpace(text)
        ? []
        : [.. XElement.Parse(text).Descendants("dict").Select(static dict => dict.Element("string")?.Value ?? "")
            .Where(static identifier => identifier != "")];
}
