namespace Tarrowind.GameCore;

public static class CommonKeys
{
    /// <summary>The system's name as all servers know it. They know no desktops.</summary>
    public const string osName = "and";
}
