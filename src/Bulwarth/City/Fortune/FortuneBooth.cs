using static Tarrowind.Bulwarth.UI.Scenery.Props;

namespace Tarrowind.Bulwarth.City.UI.Controllers.Fortune;

/// <summary>The fairground round the strip: running lights, the pointer, the wheel on the roof and the jester.</summary>
internal sealed class FortuneBooth : SceneObject, IUpdate
{
    private const float Middle = 333.5f, DegreesPerCard = 36, FlickDegrees = -26, FlickSeconds = 0.18f;

    private readonly FortuneStrip strip;
    private readonly Picture wheel = Put(Sprites.Fair.Wheel, Middle, 329), pointer = Put(Sprites.Fair.Pointer, Middle, 251);
    private readonly Picture stall = Put(SpriteId.None, 0, DeviceScreen.UnitsHigh);
    private readonly Picture arm = Put(Sprites.Fair.JesterArm, 21, 48);
    private readonly SceneObject evenLights, oddLights, jester;

    /// <summary>How far the pointer is bent, from 0 to 1, and the phase of the lights, from 0 to 2.</summary>
    private float flick, blinks;

    public FortuneBooth(FortuneStrip strip)
    {
        this.strip = strip;
        strip.Position = new Vector2(Middle, 184);
        strip.Ticked += Flick;
        Vector2[] bulbs =
        [
            .. from y in new[] { 245.6f, 122.6f } from i in Enumerable.Range(0, 20) select new Vector2(70 + i * 27.74f, y),
            .. from x in new[] { 55f, 612 } from i in Enumerable.Range(0, 4) select new Vector2(x, 223 - i * 26),
        ];
        Children =
        [
            stall,
            strip,
            Bulbs(Sprites.Fair.Bulb, bulbs),
            evenLights = Bulbs(Sprites.Fair.BulbLit, bulbs.Where(static (_, i) => i % 2 == 0)),
            oddLights = Bulbs(Sprites.Fair.BulbLit, bulbs.Where(static (_, i) => i % 2 == 1)),
            pointer,
            wheel,
            jester = new SceneObject
            {
                Position = new Vector2(110, 7),
                Children = [arm, new Picture(Sprites.Fair.Jester) { StandsOnOrigin = true, IsHitTarget = true }],
                Components = [new Swaying(2, 2.8f), new Bouncing(0, 0.09f), new Ticklish(Sounds.Greeting)],
            },
        ];
    }

    /// <summary>The picture of the stall, in the colours of the town.</summary>
    public SpriteId Stall
    {
        set => stall.Sprite = value;
    }

    /// <summary>Makes the lights run and the jester wave faster, while the wheel turns.</summary>
    public bool IsExcited { get; set; }

    public void Cheer() => jester.Get<Bouncing>()!.Bounce(3);

    public void Update()
    {
        blinks = (blinks + Stage.Clock.Delta * (IsExcited ? 6 : 1.6f)) % 2;
        evenLights.Active = blinks < 1;
        oddLights.Active = blinks >= 1;
        arm.Rotation = MathF.Sin(blinks * MathF.PI) * 14;
        flick = MathF.Max(0, flick - Stage.Clock.Delta / FlickSeconds);
        pointer.Rotation = flick * flick * FlickDegrees;
        wheel.Rotation = -strip.Turn * DegreesPerCard;
    }

    private static SceneObject Bulbs(SpriteId bulb, IEnumerable<Vector2> places) =>
        new() { Children = [.. places.Select(place => Put(bulb, place.X, place.Y))] };

    private void Flick()
    {
        flick = 1;
        Stage.Sound.Play(Sounds.WheelTick);
    }
}
