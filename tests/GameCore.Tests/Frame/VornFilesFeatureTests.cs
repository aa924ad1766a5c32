namespace Tarrowind.GameCore.Tests.Frame;

public sealed class VornFilesFeatureTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory().FullName;

    [Theory]
    [InlineData("both.json", "new")]
    [InlineData("old.json", "old")]
    [InlineData("none.json", "")]
    public void Downloaded_files_go_before_the_copies_that_came_with_the_game(string name, string expected)
    {
        File.WriteAllText(Path.Combine(folder, "both.json"), "old");
        File.WriteAllText(Path.Combine(folder, "old.json"), "old");
        var files = new VornFilesFeature(folder, static file => file == "both.json" ? "new" : null);

        Assert.Equal(expected, files.TextByName(name));
        Assert.Equal(expected == "new", files.RawByName(name) != null);
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);
}
