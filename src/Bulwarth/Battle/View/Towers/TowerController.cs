/*
 * Draws one tower and plays its changes. UpdateTowerViewSystem writes State, Burns and TakesTaps
 * on each run; a State that differs goes through Dress, which sets the lasting look, then through
 * Enact, which plays one-off effects that may depend on the state just left. Fire is independent
 * of State and left to TowerFire. Picture, banner and scaffold share an inner object that carries
 * the hop, while the tap area and the particles are added beside it.
 */
namespace Tarrowind.Bulwarth.Battle.View.Towers;

/// <summary>A tower of the wall. Its position is the middle of its deck.</summary>
public sealed class TowerController : SceneObject, IUpdate
{
    /// <summary>
    /// The inner object sits here, 38 below the deck, and its children subtract foot again. The
    /// banner, at (0, 22) inside, so ends up at (0, -16) from the deck.
    /// </summary>
    private static readonly Vector2 foot = new(0, -38);

    private static readonly Effect dust = Effects.Dust with
    {
        Burst = 26,
        Area = new Vector2(70, 34),
        Speed = (10, 90),
        Drag = 4,
        Life = (0.5f, 1.2f),
        Size = (0.7f, 1.5f),
    };

    private static readonly Effect rubble = new(Sprites.Effects.Scrap)
    {
        Burst = 12, Area = new Vector2(50, 20), Speed = (80, 190), Spread = 130, Gravity = -520, Life = (0.5f, 0.8f),
        Turn = (0, 360), Spin = (-500, 500), Size = (0.9f, 1.8f),
        Tints = [Color.Hex(0xC9BFB4), Color.Hex(0xA79F9C), Color.Hex(0x857B80)],
    };

    private readonly CastleLook look;
    private readonly Picture picture;
    private readonly Cloth banner;
    private readonly Scaffold scaffold = new() { Position = -foot, Active = false };
    private readonly TowerFire fire = new() { Active = false };
    private readonly Particles cloud = new(dust) { Position = foot + new Vector2(0, 18) };
    private readonly Particles stones = new(rubble) { Position = foot + new Vector2(0, 26) };
    private readonly Particles crumbs = new(Effects.Dust with { Burst = 0, Rate = 22, Duration = 1.4f })
    {
        Position = foot + new Vector2(0, 6),
    };
    private readonly Particles smoke = new(Effects.Smoke) { Position = new Vector2(0, 4), Active = false };
    private readonly Particles sparkles = new(Effects.Sparkles);
    private readonly Hop hop = new();

    /// <param name="kind">The kind of defender that is stronger here, or None.</param>
    /// <param name="tapped">Called on taps on the deck.</param>
    public TowerController(CastleLook look, WallUnitType kind, Action tapped)
    {
        // Must come before BannerOf, which reads this field.
        this.look = look;
        picture = new Picture(look.Standing) { StandsOnOrigin = true, Position = -foot };
        banner = new Cloth(BannerOf(kind)) { IsBanner = true, Position = new Vector2(0, -16) - foot, Swing = 0.05f };
        Add(new SceneObject { Position = foot, Children = [picture, banner, scaffold], Components = [hop] });
        Add(smoke);
        Add(fire);
        Add(crumbs);
        Add(cloud);
        Add(stones);
        Add(sparkles);
        TapArea = Add(new TapArea(37, tapped) { Position = new Vector2(0, -6) });
    }

    public TapArea TapArea { get; }

    /// <summary>
    /// The initial Standing goes straight to the backing field, without Dress or Enact, so the
    /// constructor has to build that look itself.
    /// </summary>
    public TowerState State
    {
        get;
        set
        {
            if (field == value)
                return;
            var before = field;
            // Set before the two calls, as both read State; only the old value has to be passed
            // on.
            field = value;
            Dress();
            Enact(before);
        }
    } = TowerState.Standing;

    /// <summary>Whether the tower is on fire, in any <see cref="State"/>: when the wall falls, ruins burn too.</summary>
    public bool Burns
    {
        set => fire.Burns = value;
    }

    public bool TakesTaps
    {
        set => TapArea.Active = value;
    }

    public void Jump() => hop.Play();

    /// <summary>
    /// Sets the position outright instead of adding to it, so the shaking can't drift and the
    /// picture returns exactly to its place afterwards.
    /// </summary>
    public void Update()
    {
        // Two quick swings of different length, so that the shaking looks irregular.
        picture.Position = State == TowerState.Trembling
            ? new Vector2(1.3f * Stage.Clock.Swing(seconds: 0.09f), 0.7f * Stage.Clock.Swing(seconds: 0.12f)) - foot
            : -foot;
    }

    /// <summary>
    /// CreateTowerViewSystem passes None for a platform without a SpecialPlatform; it gets the
    /// castle's own banner.
    /// </summary>
    private SpriteId BannerOf(WallUnitType kind) => kind switch
    {
        WallUnitType.Archer => Sprites.Battle.Towers.Banners.Archer,
        WallUnitType.Thrower => Sprites.Battle.Towers.Banners.Thrower,
        WallUnitType.Magician => Sprites.Battle.Towers.Banners.Magician,
        _ => look.Banner,
    };

    /// <summary>
    /// Depends on State alone, so states may follow each other in any order, such as Standing
    /// straight to Ruin.
    /// </summary>
    private void Dress()
    {
        picture.Sprite = State switch
        {
            TowerState.Site => look.Site,
            TowerState.Burning => look.Burnt,
            TowerState.Trembling => look.Collapsing,
            TowerState.Ruin => look.Ruin,
            TowerState.Healing => look.Repair,
            _ => look.Standing,
        };
        banner.Active = State == TowerState.Standing;
        scaffold.Active = State == TowerState.Healing;
        smoke.Active = State == TowerState.Ruin;
    }

    private void Enact(TowerState before)
    {
        switch (State)
        {
            case TowerState.Trembling:
                Stage.Sound.Play(Sounds.Crack);
                crumbs.Play();
                break;
            // From Healing to Ruin the repair has merely stopped: the tower fell earlier and must
            // not crash again.
            case TowerState.Ruin when before != TowerState.Healing:
                Stage.Sound.Play(Sounds.Collapse);
                GetUpwards<Camera>()?.Shake(5, 0.5f);
                cloud.Play();
                stones.Play();
                hop.Play();
                break;
            case TowerState.Healing:
                // Hides the change from the ruin to the scaffold.
                cloud.Play();
                break;
            // Only a finished repair is celebrated, not a fire that was put out.
            case TowerState.Standing when before == TowerState.Healing:
                Stage.Sound.Play(Sounds.Repaired);
                sparkles.Play();
                hop.Play();
                break;
        }
    }
}
