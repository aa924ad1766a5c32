/*
 * Splits a packed colour: 0x336699CC gives 0x336699 and alpha 0.8.
 */
namespace Tarrowind.Utils;

public static class ColorUtils
{
    /// <summary>From 0xRRGGBBAA.</summary>
    public static Color FromHex(uint color) => Color.Hex(color >> 8, (color & 255) / 255f);
}
