namespace Tarrowind.Bulwarth.Tutorial;

/// <summary>A hand that taps on one spot again and again. Its position is that spot.</summary>
public sealed class Finger : SceneObject, IUpdate
{
    private const float TapSeconds = 0.9f, Lift = 12;

    /// <summary>The fraction of a tap after which the finger is down.</summary>
    private const float DownAt = 0.25f;

    /// <summary>Room that the hand takes below and to the left of its tip. Its cuff may leave the screen.</summary>
    private static readonly Vector2 reach = new(50, 90);

    private readonly Picture wave = new(Sprites.Tutorial.TapWave) { StandsOnOrigin = true };
    private readonly Picture ring = new(Sprites.Tutorial.TapRing) { StandsOnOrigin = true };
    private readonly Picture hand = new(Sprites.Tutorial.Finger) { StandsOnOrigin = true };
    private float time;

    public Finger() => Children = [wave, ring, hand];

    /// <summary>Mirrors the hand, so that two fingers that point at neighbours don't overlap.</summary>
    public bool ComesFromTheRight { get; init; }

    public float Magnification { get; init; } = 1;

    /// <summary>
    /// Points beside the target's middle, so that the face or the price there stays visible. Near the left or lower edge of the
    /// screen, the hand comes from the other side.
    /// </summary>
    /// <param name="fromAbove">The hand comes from above even if there is room below.</param>
    public void PointAt(Rect target, bool fromAbove = false)
    {
        var middle = target.Center;
        var room = reach * Magnification;
        var side = new Vector2(ComesFromTheRight || middle.X < room.X ? -1 : 1, fromAbove || HasNoRoomBelow(target) ? -1 : 1);
        var aside = new Vector2(MathF.Max(0, target.Width - target.Height) / 2, -MathF.Min(target.Height / 4, 16));
        Position = middle + aside * side;
        Scale = side * Magnification;
    }

    public bool HasNoRoomBelow(Rect target) => target.Center.Y < reach.Y * Magnification;

    /// <summary>Makes the hand swell, as the player has tapped somewhere else.</summary>
    public void Insist()
    {
        hand.KillTweens();
        hand.Scale = new Vector2(1.35f);
        hand.ScaleTo(1, 0.4f).With(Ease.OutBack).InRealTime();
    }

    public void Update()
    {
        time = (time + Stage.Clock.RealDelta / TapSeconds) % 1;
        var sinceDown = MathF.Max(0, time - DownAt) / (1 - DownAt);
        var height = time < DownAt ? 1 - Ease.InQuad.Apply(time / DownAt) : Ease.InOutSine.Apply(sinceDown);
        hand.Position = new Vector2(-0.4f, -0.9f) * Lift * height;

        // The ring shows only while the finger presses: a lasting one would hide a price or a small figure.
        ring.Alpha = (1 - height) * (1 - height);
        wave.Scale = new Vector2(0.5f + Ease.OutQuad.Apply(sinceDown));
        wave.Alpha = time < DownAt ? 0 : 1 - sinceDown;
    }
}
