using System.Collections.Concurrent;
using SkiaSharp;
using Topten.RichTextKit;

namespace Tarrowind.Engine.Text;

/// <summary>
/// The fonts beside the program. What they lack, other scripts and emoji, comes from the player's system. Fonts are read once
/// for the whole process and never change.
/// </summary>
internal static class Fonts
{
    private static readonly ConcurrentDictionary<(SKTypeface, float), SKFont> sizes = [];

    private static readonly Dictionary<Weight, SKTypeface> shipped =
        Enum.GetValues<Weight>().ToDictionary(weight => weight, weight => Load($"Roboto-{weight}.ttf"));

    private static readonly SystemFonts system = new();

    static Fonts() => FontFallback.CharacterMatcher = system;

    /// <summary>How high capitals are, as a part of the size.</summary>
    public static float CapitalHeight { get; } = Get(shipped[Weight.Bold], 1000).Metrics.CapHeight / 1000;

    /// <summary>Finds shipped faces for a layout.</summary>
    public static FontMapper Mapper { get; } = new ShippedFonts();

    /// <summary>A face at a size, ready to draw at any resolution.</summary>
    public static SKFont Get(SKTypeface face, float size) => sizes.GetOrAdd((face, size), static key =>
        new SKFont(key.Item1, key.Item2) { Subpixel = true, Hinting = SKFontHinting.None, Edging = SKFontEdging.Antialias });

    public static SKFont Get(TextStyle style) => Get(shipped[style.Weight], style.Size);

    /// <summary>Its letters are pictures, emoji for instance.</summary>
    public static bool IsColored(SKTypeface face) => face == system.Emoji;

    private static SKTypeface Load(string file) => SKTypeface.FromFile(Path.Combine(AppContext.BaseDirectory, "fonts", file))
        ?? throw new FileNotFoundException($"The font fonts/{file} is missing beside the program.");

    private sealed class ShippedFonts : FontMapper
    {
        public override SKTypeface TypefaceFromStyle(IStyle style, bool ignoreFontVariants) => shipped[(Weight)style.FontWeight];
    }

    /// <summary>Asking the system takes a third of a millisecond for each character, so it is asked once per script.</summary>
    private sealed class SystemFonts : ICharacterMatcher
    {
        private static readonly string[] emojiFonts = ["Noto Color Emoji", "Segoe UI Emoji", "Apple Color Emoji"];

        private readonly ConcurrentDictionary<(int, int), SKTypeface?> scripts = [], characters = [];

        // Without it emoji come out black and white: many text fonts have plain drawings of them.
        private readonly Lazy<SKTypeface?> emoji = new(() => emojiFonts.Select(SKFontManager.Default.MatchFamily)
            .FirstOrDefault(face => face != null && emojiFonts.Contains(face.FamilyName)));

        /// <summary>Null on a system without any, and as long as nobody has needed one.</summary>
        public SKTypeface? Emoji => emoji.IsValueCreated ? emoji.Value : null;

        public SKTypeface? MatchCharacter(string familyName, int weight, int width, SKFontStyleSlant slant, string[] bcp47, int character)
        {
            if (IsPictorial(character) && emoji.Value is { } pictures && Has(pictures, character))
                return pictures;

            var script = (Script(character), weight);
            if (scripts.TryGetValue(script, out var usual) && usual != null && Has(usual, character))
                return usual;
            return characters.GetOrAdd((character, weight), _ =>
            {
                var found = SKFontManager.Default.MatchCharacter(null, weight, width, slant, bcp47, character);
                scripts.TryAdd(script, found);
                return found;
            });
        }

        private static bool Has(SKTypeface face, int character) => Get(face, 1).GetGlyph(character) != 0;

        private static bool IsPictorial(int character) => character is >= 0x1F000 and < 0x1FB00 or >= 0x2190 and < 0x2C00
            or 0x200D or 0xFE0F or 0x20E3;

        /// <summary>Chinese, Japanese and Korean count as one script; of the others each block of 128 characters.</summary>
        private static int Script(int character) => character is >= 0x2E80 and < 0xD800 or >= 0x20000 ? -1 : character >> 7;
    }
}
