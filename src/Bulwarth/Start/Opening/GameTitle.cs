/*
 * Shows the title as a ribbon with one picture per letter, placed along a shallow arch. Enabling
 * the object starts the entrance, and Wave makes the letters jump later. Both take each letter's
 * resting place from PlaceOf and record the newest tween in lastLetter, which keeps a wave from
 * interrupting a movement.
 */
namespace Tarrowind.Bulwarth.Start.Opening;

/// <summary>The game's name in large letters on a ribbon. They drop into place when it appears.</summary>
internal sealed class GameTitle : SceneObject
{
    /// <summary>Radius of the arch on which the letters stand.</summary>
    private const float Arch = 900;

    private const float SecondsBetween = 0.055f;

    /// <summary>
    /// X counts from the middle of the title. The entries run from left to right because the index
    /// also sets each letter's delay.
    /// </summary>
    private static readonly (SpriteId Letter, float X)[] word =
    [
        (Sprites.Opening.Title.B, -167), (Sprites.Opening.Title.U, -122.5f),
        (Sprites.Opening.Title.L, -81), (Sprites.Opening.Title.W, -31),
        (Sprites.Opening.Title.A, 26.5f), (Sprites.Opening.Title.R, 76),
        (Sprites.Opening.Title.T, 121), (Sprites.Opening.Title.H, 166.5f),
    ];

    private readonly Picture ribbon = new(Sprites.Opening.Title.Ribbon) { StandsOnOrigin = true, Position = new Vector2(0, 10) };
    /// <summary>
    /// Tilts each letter to follow the arch: X = -167 gives about 10.7 degrees, X = 166.5 about
    /// -10.7.
    /// </summary>
    private readonly Picture[] letters = Array.ConvertAll(word, static letter => new Picture(letter.Letter)
    {
        StandsOnOrigin = true,
        Rotation = -MathF.Asin(letter.X / Arch) * (180 / MathF.PI),
    });

    /// <summary>
    /// The tween of the final letter, which has the longest delay and so ends last. It's null until
    /// the title is first enabled, and Wave doesn't count null as moving.
    /// </summary>
    private Tween? lastLetter;

    public GameTitle() => Children = [ribbon, .. letters];

    /// <summary>Makes the letters jump one after another, unless they're still moving.</summary>
    public void Wave()
    {
        if (lastLetter is { IsOver: false })
            return;
        for (var i = 0; i < letters.Length; i++)
            lastLetter = letters[i].SlideToY(PlaceOf(word[i].X).Y + 12, 0.14f).After(i * SecondsBetween).Repeat(2, swings: true);
    }

    protected override void OnEnabled()
    {
        const float FallHeight = 150;

        ribbon.Scale = new Vector2(0.3f, 1);
        ribbon.ScaleTo(1, 0.35f).With(Ease.OutBack);
        for (var i = 0; i < letters.Length; i++)
        {
            var place = PlaceOf(word[i].X);
            letters[i].Position = place + new Vector2(0, FallHeight);
            lastLetter = letters[i].SlideTo(place, 0.6f).After(0.1f + i * SecondsBetween).With(Ease.OutBounce);
        }
    }

    /// <summary>
    /// Height on a circle whose top is at the origin: 0 in the middle, about -15.6 at x = -167.
    /// Beyond 900 to either side the root would be NaN.
    /// </summary>
    private static Vector2 PlaceOf(float x) => new(x, MathF.Sqrt(Arch * Arch - x * x) - Arch);
}
