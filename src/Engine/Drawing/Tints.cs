namespace Tarrowind.Engine.Drawing;

/// <summary>The filters that colour pictures. Shades are rounded, so that a gradual change needs few filters.</summary>
internal sealed class Tints
{
    private const int Most = 512, Shades = 63, Lights = 8;

    /// <summary>A warm, pale grey that suits paper.</summary>
    public static readonly SKColorFilter Grey = SKColorFilter.CreateColorMatrix(
        [0.2f, 0.4f, 0.08f, 0, 0.27f, 0.2f, 0.4f, 0.08f, 0, 0.24f, 0.2f, 0.4f, 0.08f, 0, 0.2f, 0, 0, 0, 1, 0]);

    private readonly Dictionary<(int R, int G, int B, int Light), SKColorFilter> filters = [];

    /// <param name="tint">Multiplied with the picture's colours. Its opacity is ignored.</param>
    /// <param name="light">From 0 to 1, a flash: bright and pale colours between dark outlines.</param>
    /// <returns>Null if nothing changes.</returns>
    public SKColorFilter? For(Color tint, float light)
    {
        var look = (R: Round(tint.R, Shades), G: Round(tint.G, Shades), B: Round(tint.B, Shades), Light: Round(light, Lights));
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

        const float Shade = 1f / Shades, Light = 1f / Lights;
        return filters[look] = Create(new Color(look.R * Shade, look.G * Shade, look.B * Shade), look.Light * Light);
    }

    private static int Round(float part, int steps) => (int)(Math.Clamp(part, 0, 1) * steps + 0.5f);

    private static SKColorFilter Create(Color tint, float light)
    {
        if (light == 0)
            return SKColorFilter.CreateBlendMode(tint.ToSkia(), SKBlendMode.Modulate);

        // Colours darker than this stay dark, as outlines should.
        const float Dark = 0.15f, Brighter = 3, Paler = 0.8f;
        var gain = 1 + Brighter * light;
        var pale = Paler * light;
        var own = gain * (1 - pale * 2 / 3);
        var other = gain * pale / 3;
        var offset = -Brighter * light * Dark;
        var r = tint.R;
        var g = tint.G;
        var b = tint.B;
        return SKColorFilter.CreateColorMatrix(
        [
            own * r, other * g, other * b, 0, offset,
            other * r, own * g, other * b, 0, offset,
            other * r, other * g, own * b, 0, offset,
            0, 0, 0, 1, 0,
        ]);
    }
}
