namespace Tarrowind.GameCore;

public static class CommonKeys
{
    /// <summary>The platform name that is sent to servers, which know only mobile ones.</summary>
    public const string osName = "and";
}
