namespace Tarrowind.GameCore.Features.Localization;

/// <summary>The letter case to show a text in.</summary>
public enum Modificator
{
    DontModify = LetterCase.AsWritten,
    ToUpper = LetterCase.Upper,
    ToLower = LetterCase.Lower,
    ToUpperFirst = LetterCase.FirstUpper,
    ToTitle = LetterCase.Title,
}

/// <summary>
/// Localized texts for code that needs strings. Labels take phrases instead, and follow the player's language by themselves.
/// </summary>
public sealed class LocalizationFeature(Terms terms) : Feature(FeatureDependencyType.Localization, "Localization Feature")
{
    private const string FileName = "localization.csv";

    /// <param name="phrase">With its values, if it has any: <c>Texts.PluralDays(5)</c>.</param>
    /// <param name="modificator">Changes the letter case.</param>
    /// <param name="language">Replaces the player's language for this call.</param>
    public string Get(Phrase phrase, Modificator modificator = Modificator.DontModify, string? language = null) =>
        terms.Say(phrase, (LetterCase)modificator, language);

    /// <summary>For keys that come from servers and configuration. A key without a text is returned as it is.</summary>
    public string Get(string key, Modificator modificator = Modificator.DontModify, string? language = null) =>
        Get(Phrase.Of(key), modificator, language);

    public string GetApplicationName(string? language = null) => Get(Texts.AppName, language: language);

    /// <summary>Replaces the game's own texts with downloaded ones, if there are any.</summary>
    public void ValidateLocalization(VornFilesFeature files)
    {
        if (files.TextByName(FileName) is { Length: > 0 } table)
            terms.Import(table);
    }
}

public static class LocalizationFeatureExtensions
{
    public static LocalizationFeature Localization(this IFeatureStorage storage) => storage.GetFeature<LocalizationFeature>()!;
}
