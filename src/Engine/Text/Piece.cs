using Topten.RichTextKit;

namespace Tarrowind.Engine.Text;

/// <summary>A stretch of a text, and what the layout carries along for it.</summary>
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

    /// <summary>Its own, if it doesn't have that of the label.</summary>
    public Color? Color { get; private init; }

    /// <summary>The size of an empty place, where no letters are drawn.</summary>
    public Vector2? Room { get; private init; }

    /// <summary>Stands in the empty place.</summary>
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
