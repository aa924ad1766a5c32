namespace Tarrowind.Common.Defaults;

public static class DefaultPaths
{
    /// <summary>For temporary files such as downloads. Each run has its own folder, deleted when the program ends.</summary>
    public static string TemporaryDirectory { get; } = Directory.CreateDirectory(DataFolder.Temporary().Path).FullName;
}
