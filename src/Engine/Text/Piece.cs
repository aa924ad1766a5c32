using Topten.RichTextKit;

namespace Tarrowind.Engine.Text;

/// <summary>A part of a text: letters of one colour, a picture or a gap.</summary>
internal sealed class Piece : Style
{
    private Piece(string text, TextStyle style)
    {
        Text = text;
        FontFamily = "Roboto";
        FontSize = style.Size;
        FontWeight = (int)style.Weight;
        LetterSpacing = style.Spacing;
    }

    public string Text { get; }

    /// <summary>Null for the label's colour.</summary>
    public Color? Color { get; private init; }

    /// <summary>The size of a picture or gap; null for letters.</summary>
    public Vector2? Room { get; private init; }

    /// <summary>Null for letters and gaps.</summary>
    public Sprite? Picture { get; private init; }

    public static Piece Letters(string text, TextStyle style, Color? color = null) =>
        new(Accents.HideMissing(text, style), style) { Color = color };

    public static Piece Gap(TextStyle style, Vector2 room, Sprite? picture = null) => new("\uFFFC", style)
    {
        Room = room,
        Picture = picture,
        LetterSpacing = room.X - Fonts.Get(style).MeasureText("\uFFFC"),
    };
}
