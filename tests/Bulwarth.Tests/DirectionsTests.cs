using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;

namespace Tarrowind.Bulwarth.Tests;

public partial class DirectionsTests
{
    /// <summary>Else no battle could be played without a window, as the balance tool does, and no save without a game.</summary>
    [Theory]
    [InlineData("Bulwarth/Battle/Model")]
    [InlineData("Bulwarth/World")]
    [InlineData("GameCore/Save")]
    public void Rules_and_saves_know_no_picture_widget_or_sound(string folder)
    {
        var files = Directory.GetFiles(Path.Combine(Sources(), folder), "*.cs", SearchOption.AllDirectories);

        Assert.NotEmpty(files);
        Assert.DoesNotContain(files, static file => Views().IsMatch(File.ReadAllText(file)));
    }

    private static string Sources([CallerFilePath] string here = "") =>
        Path.Combine(Path.GetDirectoryName(here)!, "..", "..", "src");

    [GeneratedRegex("""
        SpriteId
        |using\ Tarrowind\.(Content|GameCore\.Ui|Engine\.(Interface|Sound|Figures|Text)|Bulwarth\.(City|Battle\.(View|UI)))
        """, RegexOptions.IgnorePatternWhitespace)]
    private static partial Regex Views();
}
