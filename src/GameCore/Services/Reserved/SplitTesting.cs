namespace Tarrowind.GameCore.Features.SplitTesting;

/// <summary>The configuration of split testing, a feature that this game doesn't use.</summary>
public sealed record SplitTestingFeatureConfig : FeatureConfig;

/// <summary>Options for fetching values from a remote configuration service.</summary>
/// <param name="CacheExpiration">Seconds.</param>
public sealed record FetchConfigurationParameters(
    long CacheExpiration, bool RetryOnExperimentChange, Block? SuccessHandler, FailBlock? FailHandler);

public interface IConfigValueConverter<out T>
{
    T Convert(string text);
}

public sealed class JsonValueConverter : IConfigValueConverter<JSONNode>
{
    public JSONNode Convert(string text) => JsonValueConvert.Convert(text);
}

public static class JsonValueConvert
{
    public static JSONNode Convert(string text) => JSONNode.Parse(text);
}
