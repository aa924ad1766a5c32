/*
 * Assembles a building from layered pictures and animates it. What has to hop along is added to
 * body, which carries the hop; halo, sparks and tap area are added to the building itself and stay
 * in place. Callers set Highlight, ActiveBooster and TakesTaps as plain states, as often as they
 * like, and Update turns Highlight into a fading, pulsing halo.
 */
namespace Tarrowind.Bulwarth.Battle.View.Buildings;

/// <summary>A building in the yard. Its position is the middle of its front.</summary>
public sealed class BuildingController : SceneObject, IUpdate
{
    /// <summary>
    /// Seconds that a full fade takes, in or out.
    /// </summary>
    private const float LightsUpFor = 0.2f;

    private static readonly Effect haste = Effects.Sparkles with
    {
        Burst = 0,
        Rate = 5,
        Loops = true,
        Area = new Vector2(60, 44),
        Speed = (4, 12),
        Direction = 90,
        Spread = 40,
        Life = (0.7f, 1.2f),
    };

    private static readonly Effect chimney = Effects.Smoke with { Rate = 1.2f, Size = (0.3f, 0.5f) };

    private readonly Picture halo;
    private readonly SceneObject body;
    private readonly Particles sparks = new(haste) { Position = new Vector2(0, 32), Active = false };
    private readonly Hop hop = new();
    /// <summary>
    /// How far the halo has faded in, from 0 for dark to 1 for fully lit.
    /// </summary>
    private float light;

    /// <param name="type">Determines its look, together with the castle.</param>
    /// <param name="tapped">Called when the building is tapped.</param>
    public BuildingController(CastleLook look, BuildingType type, Action tapped)
    {
        // Throws for an unknown type before any part has been added.
        var (house, lit) = Look(type);
        halo = Add(new Picture(lit) { StandsOnOrigin = true, Alpha = 0 });
        body = Add(new SceneObject { Components = [hop] });
        // Later children cover earlier ones, so the glow has to be added before the house to lie
        // behind it.
        if (type == BuildingType.Obelisk)
            body.Add(new Picture(Sprites.Battle.Buildings.VioletGlow) { StandsOnOrigin = true, Position = new Vector2(0, 30) });
        body.Add(new Picture(house) { StandsOnOrigin = true });
        // Outside the second castle RoofOf returns SpriteId.None, and this picture has no sprite.
        body.Add(new Picture(look.RoofOf(type)) { StandsOnOrigin = true });
        Furnish(type);
        Add(sparks);
        TapArea = Add(new TapArea(38, tapped) { Position = new Vector2(0, 30) });
    }

    public TapArea TapArea { get; }

    /// <summary>Lights the building up, because the player needs it now.</summary>
    public bool Highlight { get; set; }

    /// <summary>Shows that a booster speeds up the work.</summary>
    public bool ActiveBooster
    {
        // The particles' own Active is the only record of this state.
        get => sparks.Active;
        set => sparks.Active = value;
    }

    public bool TakesTaps
    {
        set => TapArea.Active = value;
    }

    public void Jump() => hop.Play();

    public void Update()
    {
        // Moves by a share of the fade each frame: a frame of 0.05 seconds changes it by 0.25. A
        // Highlight that flips midway continues from the current value, without a jump in
        // brightness.
        light = Math.Clamp(light + (Highlight ? Stage.Clock.Delta : -Stage.Clock.Delta) / LightsUpFor, 0, 1);
        var breath = Stage.Clock.Swing(seconds: 1.2f);
        // Multiplying by light keeps the halo of an unlit building invisible, though its pulse
        // goes on.
        halo.Alpha = light * (0.85f + 0.15f * breath);
        halo.Scale = new Vector2(1.01f + 0.02f * breath);
    }

    /// <summary>
    /// Shared with LockedBuilding, which uses only the house. A new building type needs a line
    /// here, or creating its view throws.
    /// </summary>
    public static (SpriteId House, SpriteId Lit) Look(BuildingType type) => type switch
    {
        BuildingType.Barracks => (Sprites.Battle.Buildings.Barracks, Sprites.Battle.Buildings.BarracksHighlight),
        BuildingType.Hospital => (Sprites.Battle.Buildings.Hospital, Sprites.Battle.Buildings.HospitalHighlight),
        BuildingType.Armory => (Sprites.Battle.Buildings.Armory, Sprites.Battle.Buildings.ArmoryHighlight),
        BuildingType.Guild => (Sprites.Battle.Buildings.Guild, Sprites.Battle.Buildings.GuildHighlight),
        BuildingType.Warehouse => (Sprites.Battle.Buildings.Warehouse, Sprites.Battle.Buildings.WarehouseHighlight),
        BuildingType.Well => (Sprites.Battle.Buildings.Well, Sprites.Battle.Buildings.WellHighlight),
        BuildingType.Obelisk => (Sprites.Battle.Buildings.Obelisk, Sprites.Battle.Buildings.ObeliskHighlight),
        _ => throw new ArgumentOutOfRangeException(nameof(type), type, "No such building"),
    };

    /// <summary>Adds the building's moving parts.</summary>
    private void Furnish(BuildingType type)
    {
        // Types without a case have no moving parts. The parts go into body after house and roof,
        // so they lie on top and hop along.
        switch (type)
        {
            case BuildingType.Barracks:
                body.Add(new Cloth(Sprites.Battle.Buildings.Flag) { Position = new Vector2(-20, 71) });
                break;
            case BuildingType.Hospital:
                body.Add(new Particles(chimney) { Position = new Vector2(22, 70) });
                break;
            case BuildingType.Obelisk:
                body.Add(new FloatingCrystal(new Vector2(-20, 27), 0));
                // The different lead keeps the two crystals from bobbing in step.
                body.Add(new FloatingCrystal(new Vector2(20, 39), 0.4f));
                break;
        }
    }

    private sealed class FloatingCrystal : SceneObject, IUpdate
    {
        /// <summary>
        /// The resting point. Update sets the position from it afresh each time, so the bobbing
        /// never adds up to a drift.
        /// </summary>
        private readonly Vector2 place;
        private readonly float ahead;

        public FloatingCrystal(Vector2 place, float ahead)
        {
            this.place = place;
            this.ahead = ahead;
            Add(new Picture(Sprites.Battle.Buildings.Crystal) { StandsOnOrigin = true });
        }

        public void Update() => Position = place + new Vector2(0, 2.5f * Stage.Clock.Swing(seconds: 2.4f, ahead));
    }
}
