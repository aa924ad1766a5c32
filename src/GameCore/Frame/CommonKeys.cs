namespace Tarrowind.GameCore;

public static class CommonKeys
{
    /// <summary>The platform name sent to servers: Android, as they only know mobile platforms.</summary>
    public const string osName = "and";
}
