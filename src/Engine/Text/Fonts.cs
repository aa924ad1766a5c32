using System.Collections.Concurrent;
using Topten.RichTextKit;

namespace Tarrowind.Engine.Text;

/// <summary>The fonts that ship with the game, loaded once per process.</summary>
internal static class Fonts
{
    private static readonly Dictionary<Weight, SKTypeface> shipped =
        Enum.GetValues<Weight>().ToDictionary(weight => weight, weight => Load($"Roboto-{weight}.ttf"));

    private static readonly ConcurrentDictionary<(SKTypeface Face, float Size), SKFont> sizes = [];
    private static readonly ConcurrentDictionary<(char, TextStyle), TextLayout> signs = [];
    private static readonly SystemFonts others = new();

    // The text library has one matcher for all characters that a font lacks.
    static Fonts() => FontFallback.CharacterMatcher = others;

    /// <summary>Gives layouts the font for a style.</summary>
    public static FontMapper Mapper { get; } = new ShippedFonts();

    /// <summary>As a fraction of the font size.</summary>
    public static float CapitalHeight { get; } = Get(shipped[Weight.Bold], 1000).Metrics.CapHeight / 1000;

    /// <summary>
    /// Lays out a first text on another thread. This takes a tenth of a second of reading and compiling, which would otherwise
    /// delay the first picture.
    /// </summary>
    public static void Prepare() => ThreadPool.QueueUserWorkItem(static _ =>
    {
        var style = new TextStyle(12);
        new TextLayout().Build([Piece.Letters("0", style)], style, float.PositiveInfinity, 1, 0);
    });

    /// <summary>A font at a size in units. Skia draws its letters at their size on the screen, so that they stay sharp.</summary>
    public static SKFont Get(SKTypeface face, float size) => sizes.GetOrAdd((face, size), static font =>
        new SKFont(font.Face, font.Size) { Subpixel = true, Hinting = SKFontHinting.None, Edging = SKFontEdging.Antialias });

    public static SKFont Get(TextStyle style) => Get(shipped[style.Weight], style.Size);

    /// <summary>The layout of a single character, kept for reuse.</summary>
    public static TextLayout LayOut(char sign, TextStyle style) => signs.GetOrAdd((sign, style), static look =>
    {
        var layout = new TextLayout();
        layout.Build([Piece.Letters(look.Item1.ToString(), look.Item2)], look.Item2, float.PositiveInfinity, 1, 0);
        return layout;
    });

    /// <summary>Whether this is the emoji font, whose letters are pictures.</summary>
    public static bool IsColored(SKTypeface face) => face == others.Emoji;

    public static bool HasEmoji => others.HasEmoji;

    private static SKTypeface Load(string file) => SKTypeface.FromFile(Path.Combine(AppContext.BaseDirectory, "fonts", file))
        ?? throw new FileNotFoundException($"The font fonts/{file} is missing beside the program.");

    private sealed class ShippedFonts : FontMapper
    {
        public override SKTypeface TypefaceFromStyle(IStyle style, bool ignoreFontVariants) => shipped[(Weight)style.FontWeight];
    }
}
