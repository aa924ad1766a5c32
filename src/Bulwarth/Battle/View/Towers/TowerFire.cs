/*
 * Runs a fire from ignition to the last steam. Burns switches sounds and particles at once, while
 * Update moves height between 0 and 1 and sizes the flames and the glow by it. Once the fire is
 * out, the object stays active for SteamsFor seconds, so that the flames can sink and the steam
 * can rise, and then switches itself off.
 */
namespace Tarrowind.Bulwarth.Battle.View.Towers;

/// <summary>Flames on a tower. Water makes them sink into steam.</summary>
public sealed class TowerFire : SceneObject, IUpdate, IFreezable
{
    private const float GrowsFor = 0.35f, SteamsFor = 1;

    private static readonly Effect steam = Effects.Smoke with
    {
        Burst = 6,
        Rate = 14,
        Loops = false,
        Duration = 0.5f,
        Area = new Vector2(34, 6),
        Life = (0.5f, 0.9f),
        Speed = (25, 45),
        Size = (0.6f, 1),
    };

    private readonly Picture glow = new(Sprites.Battle.Towers.FireGlow) { StandsOnOrigin = true };
    private readonly Particles embers = new(Effects.Embers);
    private readonly Particles smoke = new(Effects.Smoke with { Rate = 3, Tints = [Color.Hex(0x6B5A6B)] })
    {
        Position = new Vector2(3, 24),
    };

    private readonly Particles steamCloud = new(steam);

    // Relative to the pivot of the burnt tower.
    private readonly Flame[] flames = [new(-15, -2, 1.15f, true), new(16, 0, 1.05f, false), new(2, -8, 1.5f, false)];
    private readonly Noise crackle = new(Sounds.Fire);
    private float height, sinceEnd;

    public TowerFire()
    {
        Add(glow);
        Add(smoke);
        Array.ForEach(flames, flame => Add(flame.Picture));
        Add(embers);
        Add(steamCloud);
        AddComponent(crackle);
    }

    public bool Burns
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            crackle.Enabled = value;
            if (value)
            {
                // TowerController creates the fire inactive, and Update switches it off after each
                // use.
                Active = true;
                Stage.Sound.Play(Sounds.Ignite);
                embers.Play();
                smoke.Play();
                return;
            }

            // Update counts this up during the fire too. Without the reset, a fire longer than a
            // second would vanish at once, with no steam.
            sinceEnd = 0;
            Stage.Sound.Play(Sounds.Extinguish);
            steamCloud.Play();
            embers.Stop();
            smoke.Stop();
        }
    }

    /// <summary>Silences the fire. The flames go on burning.</summary>
    public bool IsFrozen
    {
        // Checks Burns so that the end of a pause doesn't bring back the sound of a dead fire.
        set => crackle.Enabled = Burns && !value;
    }

    public void Update()
    {
        var delta = Stage.Clock.Delta;
        // A full rise or fall takes 0.35 s; a fire relit halfway down grows on from there.
        height = Math.Clamp(height + (Burns ? delta : -delta) / GrowsFor, 0, 1);
        // Periods of 0.7, 0.6 and 0.5 s keep the flames out of step. Only growing flames overshoot
        // their full size.
        for (var i = 0; i < flames.Length; i++)
            flames[i].Flicker(Stage.Clock, seconds: 0.7f - i * 0.1f, Burns ? Ease.OutBack.Apply(height) : height);
        glow.Alpha = height * (0.85f + 0.15f * Stage.Clock.Swing(seconds: 0.57f));

        sinceEnd += delta;
        if (!Burns && sinceEnd > SteamsFor)
            Active = false;
    }

    /// <summary>
    /// A fire shown again grows from nothing.
    /// </summary>
    protected override void OnDisabled() => height = 0;

    private sealed class Flame(float x, float y, float size, bool mirrored)
    {
        public readonly Picture Picture = new(Sprites.Battle.Towers.Flame)
        {
            StandsOnOrigin = true, Position = new Vector2(x, y), Mirrored = mirrored,
        };

        public void Flicker(FrameClock clock, float seconds, float height)
        {
            // A flame that stretches gets thinner: a lick of 0.1 makes it 1.1 times as high and
            // 0.94 times as wide.
            var lick = 0.09f * clock.Swing(seconds) + 0.05f * clock.Swing(seconds / 2.3f);
            Picture.Scale = new Vector2(1 - lick * 0.6f, 1 + lick) * size * height;
            Picture.Rotation = 4 * clock.Swing(seconds / 0.6f);
        }
    }
}
