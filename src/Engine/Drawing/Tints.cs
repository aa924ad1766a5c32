using SkiaSharp;

namespace Tarrowind.Engine.Drawing;

/// <summary>The filters that colour pictures. Shades are rounded, so that a slow change needs few of them.</summary>
internal sealed class Tints
{
    private const int Most = 512, Shades = 63, Lights = 8;

    private readonly Dictionary<(int R, int G, int B, int Light), SKColorFilter> filters = [];

    /// <param name="tint">Multiplied with the picture's colours. Its opacity does not count.</param>
    /// <param name="light">How much white lies over them then, from 0 to 1.</param>
    /// <returns>Null where nothing changes.</returns>
    public SKColorFilter? For(Color tint, float light)
    {
        var look = (Round(tint.R, Shades), Round(tint.G, Shades), Round(tint.B, Shades), Round(light, Lights));
        if (look == (Shades, Shades, Shades, 0))
            return null;
        if (filters.TryGetValue(look, out var known))
            return known;

        if (filters.Count == Most)
        {
            foreach (var filter in filters.Values)
                filter.Dispose();
            filters.Clear();
        }

        return filters[look] = Create(look.Item1 / (float)Shades, look.Item2 / (float)Shades, look.Item3 / (float)Shades, look.Item4 / (float)Lights);
    }

    private static int Round(float part, int steps) => (int)(Math.Clamp(part, 0, 1) * steps + 0.5f);

    private static SKColorFilter Create(float r, float g, float b, float light)
    {
        if (light == 0)
            return SKColorFilter.CreateBlendMode(new Color(r, g, b).ToSkia(), SKBlendMode.Modulate);
        var rest = 1 - light;
        return SKColorFilter.CreateColorMatrix([r * rest, 0, 0, 0, light, 0, g * rest, 0, 0, light, 0, 0, b * rest, 0, light, 0, 0, 0, 1, 0]);
    }
}
