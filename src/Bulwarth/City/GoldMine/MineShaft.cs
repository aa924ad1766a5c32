using static Tarrowind.Bulwarth.UI.Scenery.Props;

namespace Tarrowind.Bulwarth.City.UI.Controllers.GoldMine;

/// <summary>The miner at work and his trolley, whose gold rises with the mine's. Both rest once the mine is full.</summary>
internal sealed class MineShaft : SceneObject, IUpdate
{
    private const float RollSeconds = 2.4f, RollMiddle = 240, RollReach = 30, WheelRadius = 12, RestSeconds = 0.5f;

    /// <summary>How far the heap must sink to be hidden in the tub.</summary>
    private const float HeapDepth = 32;

    private static readonly Effect glints = new(Sprites.Effects.Spark)
    {
        Rate = 2.5f, Loops = true, Area = new Vector2(80, 22),
        Life = (0.6f, 1), Turn = (-20, 20), Spin = (30, 70), Size = (0.7f, 1.2f), SizeOverLife = [0, 1, 0],
    };

    private readonly Picture heap = Put(Sprites.Mine.TrolleyGold, 0, -HeapDepth), arm = Put(Sprites.Mine.MinerArm, 22, 51);
    private readonly Picture[] wheels = [Put(Sprites.Mine.TrolleyWheel, -25, 12), Put(Sprites.Mine.TrolleyWheel, 25, 12)];
    private readonly Particles sparks = new(glints) { Position = new Vector2(0, 76) };
    private readonly SceneObject trolley, miner;

    /// <summary>How far the heap has risen, and how busy miner and trolley are, from 0 to 1.</summary>
    private float risen, pace;

    public MineShaft() => Children =
    [
        Put(Sprites.Mine.Lantern, 176, 287, habit: new Swaying(4, 3.1f)),
        Put(Sprites.Mine.Glow, 240, 229),
        trolley = new SceneObject
        {
            Position = new Vector2(RollMiddle, 156),
            Children = [heap, Put(Sprites.Mine.Trolley, 0, 0), .. wheels, sparks],
            Components = [new Bouncing(0, 0.1f)],
        },
        miner = new SceneObject
        {
            Position = new Vector2(86, 158),
            Children = [arm, new Picture(Sprites.Mine.Miner) { StandsOnOrigin = true, IsHitTarget = true }],
            Components = [new Bouncing(0, 0.07f), new Ticklish(Sounds.Greeting)],
        },
    ];

    /// <summary>How full the mine is, from 0 to 1.</summary>
    public float Part { get; set; }

    /// <summary>Where collected coins start, in screen coordinates.</summary>
    public Vector2 Gold => sparks.ToScreen(Vector2.Zero);

    public void Cheer()
    {
        miner.Get<Bouncing>()!.Bounce(2);
        trolley.Get<Bouncing>()!.Bounce(1);
    }

    public void Update()
    {
        var step = Stage.Clock.Delta / RestSeconds;
        risen += Math.Clamp(Part - risen, -step, step);
        pace = Math.Clamp(pace + (Part < 1 ? step : -step), 0, 1);

        // The square root lets the first few coins show above the rim.
        heap.Position = new Vector2(0, (MathF.Sqrt(risen) - 1) * HeapDepth);
        heap.Active = risen > 0;
        heap.Scale = new Vector2(0.85f + 0.15f * risen, 1);
        sparks.Alpha = risen;
        var rolled = Stage.Clock.Swing(RollSeconds) * RollReach * pace;
        trolley.Position = trolley.Position with { X = RollMiddle + rolled };
        foreach (var wheel in wheels)
            wheel.Rotation = -float.RadiansToDegrees(rolled / WheelRadius);
        arm.Rotation = (Stage.Clock.Swing(RollSeconds / 2) - 0.4f) * 13 * pace;
    }

    protected override void OnEnabled()
    {
        risen = Part;
        pace = Part < 1 ? 1 : 0;
    }
}
