using System.Collections.Concurrent;
using System.Globalization;
using Topten.RichTextKit;

namespace Tarrowind.Engine.Text;

/// <summary>
/// Finds fonts of the player's system for characters that the shipped ones lack. Asking the system takes a third of a
/// millisecond per character, so the font found for one character is tried first for others of its script.
/// </summary>
internal sealed class SystemFonts : ICharacterMatcher
{
    private static readonly string[] emojiFonts = ["Noto Color Emoji", "Segoe UI Emoji", "Apple Color Emoji"];

    private readonly ConcurrentDictionary<(int Script, int Weight), SKTypeface?> scripts = [];
    private readonly ConcurrentDictionary<(int Character, int Weight), SKTypeface?> characters = [];

    private readonly Lazy<SKTypeface?> emoji = new(() => emojiFonts.Select(SKFontManager.Default.MatchFamily)
        .FirstOrDefault(face => face != null && emojiFonts.Contains(face.FamilyName)));

    /// <summary>The emoji font; null on a system without one, and until one is first needed.</summary>
    public SKTypeface? Emoji => emoji.IsValueCreated ? emoji.Value : null;

    public SKTypeface? MatchCharacter(
        string familyName, int weight, int width, SKFontStyleSlant slant, string[] bcp47, int character)
    {
        // The system might choose a text font, which has plain drawings of many emoji.
        if (IsPictorial(character) && emoji.Value is { } pictures && Has(pictures, character))
            return pictures;

        var script = (Script(character), weight);
        if (scripts.TryGetValue(script, out var usual) && usual != null && Has(usual, character))
            return usual;
        return characters.GetOrAdd((character, weight), _ =>
        {
            // Chinese and Japanese write many of the same characters differently: the player's own language decides.
            string[] languages = [CultureInfo.CurrentUICulture.Name];
            var found = SKFontManager.Default.MatchCharacter(null, weight, width, slant, languages, character);
            scripts.TryAdd(script, found);
            return found;
        });
    }

    /// <summary>Looks for an emoji font, which takes a moment the first time.</summary>
    public bool HasEmoji => emoji.Value != null;

    private static bool Has(SKTypeface face, int character) => Fonts.Get(face, 1).GetGlyph(character) != 0;

    private static bool IsPictorial(int character) =>
        character is >= 0x1F000 and < 0x1FB00 or >= 0x2190 and < 0x2C00 or 0x200D or 0xFE0F or 0x20E3;

    /// <summary>Chinese, Japanese and Korean count as one script; otherwise, each block of 128 characters is one.</summary>
    private static int Script(int character) => character is >= 0x2E80 and < 0xD800 or >= 0x20000 ? -1 : character >> 7;
}
