namespace Tarrowind.Engine.Drawing;

/// <summary>
/// A picture that waves like cloth in the wind, held at its drawing's origin: a flag by its left edge, a banner by its top.
/// </summary>
public sealed class Cloth(SpriteId sprite) : SceneObject
{
    private const int Strips = 14;

    /// <summary>Tints, from the lit to the shaded side of a fold.</summary>
    private static readonly Color[] shades =
        [.. Enumerable.Range(0, 9).Select(shade => Color.Lerp(Color.White, Color.Hex(0x8F7FA8), shade / 18f))];

    private Sprite? image;

    /// <summary>Whether it hangs down from its upper edge.</summary>
    public bool IsBanner { get; init; }

    /// <summary>How far the loose end swings, as a fraction of the cloth's length.</summary>
    public float Swing { get; init; } = 0.08f;

    /// <summary>Swings per second. Neighbours should differ a little.</summary>
    public float Pace { get; init; } = 0.8f;

    protected internal override void Draw(Painter painter)
    {
        if ((image ??= Stage.Library.Art.Find(sprite)) is not { } cloth)
            return;

        // The cloth is cut across its length into strips, each slanted to meet the next.
        var size = cloth.Size;
        var held = cloth.Pivot;
        var world = painter.World;
        var length = IsBanner ? held.Y : size.X - held.X;
        var time = Stage.Clock.Phase(1 / Pace);
        var from = 0f;
        var begin = 0f;
        for (var i = 1; i <= Strips; i++)
        {
            var to = length * i / Strips;
            var end = SwayAt(to / length, time) * length;
            var slope = (end - begin) / (to - from);
            painter.World = IsBanner
                ? new Matrix3x2(1, 0, -slope, 1, begin - from * slope, 0) * world
                : new Matrix3x2(1, slope, 0, 1, 0, begin - from * slope) * world;

            // The first strip includes the hem beyond the held edge. All strips reach past the picture's sides, which keeps the
            // sides smooth.
            var edge = i == 1 ? (IsBanner ? held.Y - size.Y : -held.X) : from;
            var strip = IsBanner
                ? new Rect(-held.X - 1, -to, size.X + 2, to - edge)
                : new Rect(edge, -held.Y - 1, to - edge, size.Y + 2);
            painter.Part(cloth, strip, shades[Math.Clamp((int)(3 - slope * 12), 0, shades.Length - 1)]);
            from = to;
            begin = end;
        }

        painter.World = world;
    }

    /// <summary>How far the wind moves the cloth this far from its held edge. Both are fractions of its length.</summary>
    private float SwayAt(float distance, float time) => Swing * distance * MathF.Sin((distance * 1.1f - time) * MathF.Tau);
}
