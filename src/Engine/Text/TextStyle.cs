namespace Tarrowind.Engine.Text;

/// <summary>How heavy the letters are: one font file each.</summary>
public enum Weight
{
    Medium = 500,
    Bold = 700,
    Black = 900,
}

/// <summary>How letters look. Themes name a few of these; a label may still have a colour of its own.</summary>
/// <param name="Size">Font size in units: capitals are 0.71 of it high.</param>
/// <param name="Weight">How heavy the letters are.</param>
public sealed record TextStyle(float Size, Weight Weight = Weight.Bold)
{
    public Color Color { get; init; } = Color.White;

    public Color Outline { get; init; } = Color.Black;

    /// <summary>How far the outline reaches beyond each letter, in units; 0 for none.</summary>
    public float OutlineWidth { get; init; }

    /// <summary>How much further the outline reaches down, in units. It makes letters look thick.</summary>
    public float Drop { get; init; }

    /// <summary>Extra space between letters, in units.</summary>
    public float Spacing { get; init; }

    /// <summary>From one line to the next, as a fraction of the font size.</summary>
    public float LineSpacing { get; init; } = 1.2f;

    public LetterCase Case { get; init; }
}
