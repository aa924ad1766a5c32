namespace Tarrowind.Common.Defaults;

public static class DefaultPaths
{
    /// <summary>For downloads that are not complete yet. Every run has its own folder, which is gone with it.</summary>
    public static string TemporaryDirectory { get; } = Directory.CreateDirectory(DataFolder.Temporary().Path).FullName;
}
