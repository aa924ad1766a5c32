using System.Collections.Concurrent;
using Topten.RichTextKit;

namespace Tarrowind.Engine.Text;

/// <summary>The fonts that travel with the game. They are read once for the whole process and never change.</summary>
internal static class Fonts
{
    private static readonly Dictionary<Weight, SKTypeface> shipped =
        Enum.GetValues<Weight>().ToDictionary(weight => weight, weight => Load($"Roboto-{weight}.ttf"));

    private static readonly ConcurrentDictionary<(SKTypeface Face, float Size), SKFont> sizes = [];
    private static readonly ConcurrentDictionary<(char, TextStyle), TextLayout> signs = [];
    private static readonly SystemFonts others = new();

    // The text library asks this one place for the letters that a font lacks.
    static Fonts() => FontFallback.CharacterMatcher = others;

    /// <summary>Tells layouts which font goes with a style.</summary>
    public static FontMapper Mapper { get; } = new ShippedFonts();

    /// <summary>How high capitals are, as a part of the size.</summary>
    public static float CapitalHeight { get; } = Get(shipped[Weight.Bold], 1000).Metrics.CapHeight / 1000;

    /// <summary>
    /// Begins what the first text of all costs, a tenth of a second of reading and compiling, on another thread: it is ready
    /// when the first picture needs it.
    /// </summary>
    public static void Prepare() => ThreadPool.QueueUserWorkItem(static _ =>
    {
        var style = new TextStyle(12);
        new TextLayout().Build([Piece.Letters("0", style)], style, float.PositiveInfinity, 1, 0);
    });

    /// <summary>A font at a size. Its letters are drawn as large as they are on the screen, never stretched.</summary>
    public static SKFont Get(SKTypeface face, float size) => sizes.GetOrAdd((face, size), static font =>
        new SKFont(font.Face, font.Size) { Subpixel = true, Hinting = SKFontHinting.None, Edging = SKFontEdging.Antialias });

    public static SKFont Get(TextStyle style) => Get(shipped[style.Weight], style.Size);

    /// <summary>A single character that is needed again and again.</summary>
    public static TextLayout LayOut(char sign, TextStyle style) => signs.GetOrAdd((sign, style), static look =>
    {
        var layout = new TextLayout();
        layout.Build([Piece.Letters(look.Item1.ToString(), look.Item2)], look.Item2, float.PositiveInfinity, 1, 0);
        return layout;
    });

    /// <summary>Its letters are pictures: emoji.</summary>
    public static bool IsColored(SKTypeface face) => face == others.Emoji;

    public static bool HasEmoji => others.HasEmoji;

    private static SKTypeface Load(string file) => SKTypeface.FromFile(Path.Combine(AppContext.BaseDirectory, "fonts", file))
        ?? throw new FileNotFoundException($"The font fonts/{file} is missing beside the program.");

    private sealed class ShippedFonts : FontMapper
    {
        public override SKTypeface TypefaceFromStyle(IStyle style, bool ignoreFontVariants) => shipped[(Weight)style.FontWeight];
    }
}
