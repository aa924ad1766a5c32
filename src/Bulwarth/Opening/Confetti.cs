/*
 * Simulates scraps of paper in a fixed ring of slots. Shoot fills the next slots, Update moves the
 * scraps that have time left, and Draw paints those same scraps. A scrap lives while its Left is
 * above 0, so nothing has to be removed: a spent slot is skipped until a later shot reuses it.
 */
using System.Numerics;
using Tarrowind.Engine.Drawing;
using Tarrowind.Engine.Objects;

namespace Tarrowind.Bulwarth.Opening;

/// <summary>Coloured paper that is shot into the air and sails down.</summary>
internal sealed class Confetti : SceneObject, IUpdate
{
    private const int ScrapsPerShot = 80;
    private const float Gravity = -210, Drag = 1.3f, Seconds = 4.5f;

    private static readonly Color[] colors =
    [
        Color.Hex(0xF03822), Color.Hex(0xFFC93C), Color.Hex(0x5CB85C),
        Color.Hex(0x4AA3FF), Color.Hex(0xB26BFF), Color.Hex(0xFFF9EC),
    ];

    private readonly Random random = new();
    /// <summary>
    /// Room for four shots of 80. A fifth one overwrites the scraps of the first, even if they are
    /// still in the air.
    /// </summary>
    private readonly Scrap[] scraps = new Scrap[320];
    private int next;

    /// <summary>A shot from this place; the direction is in degrees, 90 is straight up.</summary>
    public void Shoot(Vector2 from, float direction)
    {
        for (var i = 0; i < ScrapsPerShot; i++)
        {
            // Each scrap strays up to 26 degrees from the direction and flies at 200 to 580 units
            // per second, so the burst spreads out.
            var (turn, speed) = ((direction + Around(26)) * (MathF.PI / 180), 390 + Around(190));
            scraps[next] = new Scrap
            {
                Place = from,
                Speed = new Vector2(MathF.Cos(turn), MathF.Sin(turn)) * speed,
                Turn = Around(MathF.PI),
                Spin = Around(9),
                Color = colors[random.Next(colors.Length)],
                Left = Seconds + Around(1),
            };
            next = (next + 1) % scraps.Length;
        }
    }

    public void Update()
    {
        var seconds = Stage.Clock.Delta;
        for (var i = 0; i < scraps.Length; i++)
        {
            // By reference, since Scrap is a struct: changes to a copy would be lost.
            ref var scrap = ref scraps[i];
            if (scrap.Left <= 0)
                continue;
            scrap.Left -= seconds;
            // The sideways push follows the scrap's own turn, which makes it flutter. Drag grows
            // with speed, so the fall settles near 210 / 1.3, about 162 units per second.
            scrap.Speed += (new Vector2(MathF.Sin(scrap.Turn) * 60, Gravity) - scrap.Speed * Drag) * seconds;
            scrap.Place += scrap.Speed * seconds;
            scrap.Turn += scrap.Spin * seconds;
        }
    }

    protected override void Draw(Painter painter)
    {
        var world = painter.World;
        for (var i = 0; i < scraps.Length; i++)
        {
            ref readonly var scrap = ref scraps[i];
            if (scrap.Left <= 0)
                continue;

            // It shows its narrow side again and again while it falls.
            painter.World = Matrix3x2.CreateScale(1, MathF.Cos(scrap.Turn * 1.7f)) * Matrix3x2.CreateRotation(scrap.Turn)
                * Matrix3x2.CreateTranslation(scrap.Place) * world;
            // Opaque until its last second, then fading: with 0.4 seconds left, alpha is 0.4.
            painter.Fill(new Rect(-3.2f, -2.1f, 6.4f, 4.2f), scrap.Color.WithAlpha(MathF.Min(scrap.Left, 1)), 0.7f);
        }

        // Without this, whatever is painted next would inherit the last scrap's transform.
        painter.World = world;
    }

    /// <summary>
    /// Evenly spread from -most to most: a draw of 0.75 with 26 gives 13.
    /// </summary>
    private float Around(float most) => (random.NextSingle() * 2 - 1) * most;

    private struct Scrap
    {
        public Vector2 Place, Speed;
        public float Turn, Spin, Left;
        public Color Color;
    }
}
