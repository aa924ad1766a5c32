namespace Tarrowind.GameCore.Ui.Kit;

/// <summary>Sizes, colours and text styles of the whole interface, named after their role.</summary>
public static class Theme
{
    /// <summary>Space between widgets that belong together, and between groups of them.</summary>
    public const float Gap = 6, WideGap = 12;

    /// <summary>Heights of buttons. Everything on a button scales with its height.</summary>
    public const float SmallButton = 32, Button = 44, LargeButton = 56;

    public static readonly Color Outline = Color.Hex(0x2B1B2E);

    /// <summary>On paper: text, less important text, and what players type.</summary>
    public static readonly Color Ink = Color.Hex(0x5A3420), FaintInk = Color.Hex(0x8C6239), TypedInk = Color.Hex(0x382E28);
    public static readonly Color Gain = Color.Hex(0x12930A), Fault = Color.Hex(0x8D2109), Hint = Color.Hex(0xACB6B3);

    /// <summary>Text and numbers on dark plates.</summary>
    public static readonly Color Cream = Color.Hex(0xFFE9B8), Gold = Color.Hex(0xFFE36B);

    /// <summary>Flat areas and lines on paper.</summary>
    public static readonly Color Paper = Color.Hex(0xF6E3BC);
    public static readonly Color Sand = Color.Hex(0xE3C68C), Line = Color.Hex(0xD9B97E), Chosen = Color.Hex(0xFFDF8C);

    /// <summary>Covers for what can't be used yet, and for everything behind an open screen.</summary>
    public static readonly Color Locked = Color.Hex(0xDCC8A2, 0.52f), Blocker = Color.Hex(0x1E1226, 0.7f);

    /// <summary>A translucent plate behind bright text.</summary>
    public static readonly Color Plate = Outline.WithAlpha(0.5f);

    public static readonly TextStyle Heading = new(14.5f, Weight.Black) { Color = Ink };
    public static readonly TextStyle Name = new(13, Weight.Black) { Color = Ink };
    public static readonly TextStyle Text = new(11) { Color = TypedInk };
    public static readonly TextStyle Note = new(9) { Color = FaintInk };

    /// <summary>Small golden capitals on dark plates.</summary>
    public static readonly TextStyle Small = new(9, Weight.Black) { Color = Gold, Case = LetterCase.Upper };

    /// <summary>White text with an outline, readable on every colour.</summary>
    public static TextStyle Bright(float size) =>
        new(size, Weight.Black) { Outline = Outline, OutlineWidth = 1.2f, Drop = 0.9f, Spacing = 0.5f };

    /// <summary>Text on a disabled button.</summary>
    public static TextStyle Disabled(float size) =>
        Bright(size) with { Color = Color.Hex(0xF1EDE8), Outline = Color.Hex(0x77706A), OutlineWidth = 1, Drop = 0 };
}
