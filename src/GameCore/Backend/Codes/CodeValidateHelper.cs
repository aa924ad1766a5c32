using System.Text.RegularExpressions;

namespace Tarrowind.Vorn.Modules.Codes;

/// <summary>What bonus codes and links to them look like. Patterns match anywhere in a text unless they are anchored.</summary>
public sealed record BonusCodePatternsConfig
{
    /// <summary>The regex group that holds the code in a link pattern.</summary>
    public string CodeKey { get; init; } = "code";

    public IReadOnlyList<string> BonusLinkPatterns { get; init; } = ["[?&]code=(?<code>[A-Za-z0-9]*)"];

    /// <summary>Codes are in capitals, so that an ordinary copied word doesn't match.</summary>
    public IReadOnlyList<string> BonusCodePatterns { get; init; } = ["^(?=.*[A-Z])[A-Z0-9]{6,12}$"];

    /// <summary>Words accepted as codes, ignoring case.</summary>
    public IReadOnlyList<string> PromoCodes { get; init; } = ["WELCOME"];
}

/// <summary>Tells whether a text is worth sending to the backend.</summary>
public sealed class CodeValidateHelper(BonusCodePatternsConfig config)
{
    public enum DataValidationType
    {
        None = 0,
        Link = 1,
        Code = 2,
    }

    public DataValidationType ValidateCodeOrLink(string? text)
    {
        if (string.IsNullOrEmpty(text))
            return DataValidationType.None;
        if (config.BonusLinkPatterns.Any(pattern => Regex.IsMatch(text, pattern)))
            return DataValidationType.Link;
        var isCode = config.PromoCodes.Contains(text, StringComparer.OrdinalIgnoreCase)
            || config.BonusCodePatterns.Any(pattern => Regex.IsMatch(text, pattern));
        return isCode ? DataValidationType.Code : DataValidationType.None;
    }

    public string? ParseCodeFromLink(string? link) => config.BonusLinkPatterns
        .Select(pattern => Regex.Match(link ?? "", pattern).Groups[config.CodeKey].Value)
        .FirstOrDefault(static code => code.Length > 0);
}
