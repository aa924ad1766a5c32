/*
 * Draws every puff from the clock alone, so nothing is kept between frames.
 */
namespace Tarrowind.Bulwarth.UI.Scenery;

/// <summary>Rises from a chimney, puff after puff.</summary>
internal sealed class Smoke : SceneObject
{
    private const int Puffs = 6;
    private const float Seconds = 5.4f, Height = 44;

    protected override void Draw(Painter painter)
    {
        if (Stage.Library.Art.Find(Sprites.City.Scenery.Smoke) is not { } puff)
            return;

        for (var i = 0; i < Puffs; i++)
        {
            // Each puff runs a sixth of the cycle apart from the next, so their ages stay evenly
            // spread.
            var age = Stage.Clock.Phase(Seconds, (float)i / Puffs);
            var radius = 2.5f + age * 6;
            var x = age * age * 16 + MathF.Sin((age + i) * 5) * 2;
            var y = age * Height;
            // Fades in until age 1/7, where both terms are 6/7 and alpha is 0.6, then out to 0 at
            // age 1, which hides the jump back to the chimney.
            var alpha = 0.7f * MathF.Min(age * 6, 1 - age);
            painter.Sprite(puff, new Rect(x - radius, y - radius, radius * 2, radius * 2), Color.White.WithAlpha(alpha));
        }
    }
}
