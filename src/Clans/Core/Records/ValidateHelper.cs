using System.Globalization;
using System.Text;

namespace Tarrowind.Clans.Model.Helpers;

/// <summary>Limits for what players type, and the formatting of names, dates, tags and ranks.</summary>
public static class ValidateHelper
{
    public const int NicknameMinLength = 3, NicknameMaxLength = 15;
    public const int ClanNameMinLength = 3, ClanNameMaxLength = 25, ClanDescMaxLength = 255;

    /// <summary>Letters that look blank: the Hangul fillers and the blank Braille pattern.</summary>
    private const string EmptyLetters = "\u115F\u1160\u3164\uFFA0\u2800";

    /// <summary>Whether a name or message has any visible character.</summary>
    public static bool IsVisible(string? text) => (text ?? "").EnumerateRunes().Any(static rune =>
        Rune.GetUnicodeCategory(rune) is not (UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.SpaceSeparator
            or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator
            or UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark)
        && !(rune.IsBmp && EmptyLetters.Contains((char)rune.Value)));

    /// <returns>Null if the name is valid.</returns>
    public static Phrase? GetPlayerNameValidationError(string? nickname) =>
        nickname is { Length: >= NicknameMinLength } && IsVisible(nickname) ? default(Phrase?) : Texts.ClansErrorShortNickname;

    /// <returns>Null if the name is valid.</returns>
    public static Phrase? GetClanNameValidationError(string? clanName) => (IsVisible(clanName) ? clanName!.Length : 0) switch
    {
        < ClanNameMinLength => Texts.ClansErrorShortClanname,
        > ClanNameMaxLength => Texts.ClansErrorLongClanname,
        _ => default(Phrase?),
    };

    /// <summary>Placeholder for an unknown nickname.</summary>
    public static Phrase PlayerIdToTempNick(string playerId) => Phrase.Words("{0}#{1}", Texts.ClansDefaultNick, playerId);

    /// <summary>Formats a message's time and date, in the order that the language's text gives them.</summary>
    /// <param name="timestamp">Unix time.</param>
    /// <param name="zone">The player's time zone.</param>
    public static Phrase ToMessageDate(long timestamp, TimeZoneInfo zone)
    {
        var date = TimeZoneInfo.ConvertTime(DateTimeOffset.FromUnixTimeSeconds(Math.Clamp(timestamp, 0, uint.MaxValue)), zone);
        return Texts.ClansMessageDate($"{date:HH:mm:ss}", $"{date:MM}", $"{date:dd}");
    }

    public static string PlaceToString(long place) => place > 0 ? $"#{place}" : "#?";

    public static string ValidateCountry(string? country) => string.IsNullOrEmpty(country) ? "unk" : country;

    public static string FormatClanTag(string tag) => tag.Length == 0 || tag[0] == '#' ? tag : "#" + tag;
}
