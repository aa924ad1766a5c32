/*
 * Checks how LocalizationFeature looks up texts, against a small table of two languages that the
 * constructor loads through a VornFilesFeature answering for just one file name. The KRGC keys are
 * not in that table.
 */
namespace Tarrowind.GameCore.Tests.Frame;

public class LocalizationFeatureTests
{
    private const string Table = """
        key,en,ru
        App_Name,Bulwarth,Бастион
        PLURAL_DAYS,{0} day|{0} days,{0} день|{0} дня|{0} дней
        """;

    private readonly Terms terms = new(Path.Combine(Library.Folder, "texts"), new Problems());
    private readonly LocalizationFeature localization;

    public LocalizationFeatureTests()
    {
        localization = new LocalizationFeature(terms);
        localization.ValidateLocalization(new VornFilesFeature("", static name => name == "localization.csv" ? Table : null));
    }

    [Fact]
    public void Another_language_is_spoken_once()
    {
        // The language can be given by name or by code and holds for one call only, so the
        // application name is English again afterwards. The count 3 picks the second of the three
        // Russian forms.
        Assert.Equal("БАСТИОН", localization.Get("App_Name", Modificator.ToUpper, "Russian"));
        Assert.Equal("3 дня", localization.Get(Texts.PluralDays(3), language: "ru"));
        Assert.Equal("Bulwarth", localization.GetApplicationName());
    }

    /// <summary>
    /// An undefined modificator such as 7 leaves the text as it is, and an unknown key comes back
    /// as its own text.
    /// </summary>
    [Theory]
    [InlineData("KRGC_LATER", Modificator.ToLower, "later")]
    [InlineData("KRGC_LATER", (Modificator)7, "Later")]
    [InlineData("KRGC_DHM_FORMAT", Modificator.DontModify, "{0}d {1}h {2}m")]
    [InlineData("NO_SUCH_KEY", Modificator.DontModify, "NO_SUCH_KEY")]
    public void Texts_are_found_by_keys_that_nobody_knew_before(string key, Modificator modificator, string expected) =>
        Assert.Equal(expected, localization.Get(key, modificator));
}
