using System.Globalization;
using System.Text;

namespace Tarrowind.Clans.Model.Helpers;

/// <summary>The limits of what players type, and the way names, tags and places are written.</summary>
public static class ValidateHelper
{
    public const int NicknameMinLength = 3, NicknameMaxLength = 15;
    public const int ClanNameMinLength = 3, ClanNameMaxLength = 25, ClanDescMaxLength = 255;

    /// <summary>Fillers of Korean script and the Braille sign without dots.</summary>
    private const string EmptyLetters = "\u115F\u1160\u3164\uFFA0\u2800";

    /// <summary>Whether others would see anything of a name or message. Some letters are as empty as a blank.</summary>
    public static bool IsVisible(string? text) => (text ?? "").EnumerateRunes().Any(static rune =>
        Rune.GetUnicodeCategory(rune) is not (UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.SpaceSeparator
            or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator
            or UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark)
        && !(rune.IsBmp && EmptyLetters.Contains((char)rune.Value)));

    /// <returns>Null when it will do.</returns>
    public static Phrase? GetPlayerNameValidationError(string? nickname) =>
        nickname is { Length: >= NicknameMinLength } && IsVisible(nickname) ? default(Phrase?) : Texts.ClansErrorShortNickname;

    /// <returns>Null when it will do.</returns>
    public static Phrase? GetClanNameValidationError(string? clanName) => (IsVisible(clanName) ? clanName!.Length : 0) switch
    {
        < ClanNameMinLength => Texts.ClansErrorShortClanname,
        > ClanNameMaxLength => Texts.ClansErrorLongClanname,
        _ => default(Phrase?),
    };

    /// <summary>Stands for a nickname that is not known.</summary>
    public static Phrase PlayerIdToTempNick(string playerId) => Phrase.Words("{0}#{1}", Texts.ClansDefaultNick, playerId);

    /// <summary>In English the month comes first, and each language may have its own order.</summary>
    /// <param name="timestamp">Unix time.</param>
    /// <param name="zone">The player's own.</param>
    public static Phrase ToMessageDate(long timestamp, TimeZoneInfo zone)
    {
        var date = TimeZoneInfo.ConvertTime(DateTimeOffset.FromUnixTimeSeconds(Math.Clamp(timestamp, 0, uint.MaxValue)), zone);
        return Texts.ClansMessageDate($"{date:HH:mm:ss}", $"{date:MM}", $"{date:dd}");
    }

    public static string PlaceToString(long place) => place > 0 ? $"#{place}" : "#?";

    public static string ValidateCountry(string? country) => string.IsNullOrEmpty(country) ? "unk" : country;

    public static string FormatClanTag(string tag) => tag.Length == 0 || tag[0] == '#' ? tag : "#" + tag;
}
