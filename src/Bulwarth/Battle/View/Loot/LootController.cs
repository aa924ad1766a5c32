/*
 * Animates one piece of loot through two phases that share the age clock: it falls and waits with
 * a time indicator, then shrinks while a plate with the amount rises. Begin starts the first phase
 * and Take the second, and Update poses the current one. Views are pooled, so Begin must undo
 * whatever the last use left behind.
 */
namespace Tarrowind.Bulwarth.Battle.View.Loot;

/// <summary>Gold or a trophy that lies on the field for a while.</summary>
public sealed class LootController : SceneObject, IUpdate
{
    private const float FallSeconds = 0.45f, Drop = 22, TakeSeconds = 0.3f;

    private static readonly TextStyle letters = Theme.Bright(10) with { Color = Theme.Gold };

    private readonly DropItemSystem? drops = KRGC.Features.DropItemSystem();
    private readonly Picture picture = new() { StandsOnOrigin = true };
    private readonly LightIndicatorController timeLeft = new()
    {
        Position = new Vector2(0, -9), Width = 34, Scale = new Vector2(0.8f),
    };

    private readonly SceneObject plate = new();
    private readonly Picture badge = new() { Position = new Vector2(-11, 0) };
    private readonly Label amount = new() { Style = letters, Position = new Vector2(7, 0) };
    private readonly Particles coins = new(Effects.Coins), sparkles = new(Effects.Sparkles);
    private float age;
    private bool isTaken;

    public LootController(BattleWorld world)
    {
        // ViewEntity is read at the time of the tap, so a reused view marks its present entity and
        // not an earlier one.
        TapArea = new TapArea(24, () => world.Add<Clicked>(ViewEntity)) { Position = new Vector2(0, 10) };
        plate.Add(new Picture(Sprites.Battle.Loot.Plate));
        plate.Add(badge);
        plate.Add(amount);
        Children = [picture, timeLeft, coins, sparkles, plate, TapArea];
    }

    public TapArea TapArea { get; }

    public Entity ViewEntity { get; private set; }

    /// <summary>How much of its time the loot has left, from 0 to 1.</summary>
    public float PartLeft
    {
        set => timeLeft.Patience = Patience.Of(value, EfficiencyLimits.Thirds);
    }

    /// <summary>Drops the loot where its enemy fell.</summary>
    public void Begin(Entity entity, Vector2 place, SpriteId look, SpriteId badge, string amount)
    {
        ViewEntity = entity;
        Position = place;
        picture.Sprite = look;
        this.badge.Sprite = badge;
        this.amount.Text = amount;
        age = 0;
        isTaken = false;
        plate.Active = false;
        picture.Active = timeLeft.Active = TapArea.Active = true;
        // Poses the picture at the top of its fall at once, so that a reused view doesn't appear
        // in its old pose.
        Update();
    }

    /// <param name="isGold">Lets coins fly to the counter.</param>
    public void Take(bool isGold)
    {
        // LootViewSystem calls this on every run while the dead loot's action lasts. Only the
        // first call may play the effects and restart the clock.
        if (isTaken)
            return;
        if (isGold)
        {
            coins.Play();
            // The flying coins start from the loot's own origin, converted to screen coordinates.
            drops?.DropItem(new FieldGoldGameDropItemData(ToScreen(Vector2.Zero)));
        }

        age = 0;
        isTaken = true;
        timeLeft.Active = TapArea.Active = false;
        plate.Active = true;
        sparkles.Play();
        Stage.Sound.Play(Sounds.Coin);
        Update();
    }

    public void Update()
    {
        if (isTaken)
            Rise();
        else
            Fall();
        age += Stage.Clock.Delta;
    }

    private void Fall()
    {
        var part = MathF.Min(age / FallSeconds, 1);
        // The height goes from 22 at the start to 0 after 0.45 seconds, and stays there as part is
        // capped at 1.
        picture.Position = new Vector2(0, Drop * (1 - Ease.OutBounce.Apply(part)));
        // Rise leaves the picture at scale 0, so without this line reused loot would be invisible.
        picture.Scale = Vector2.One;
    }

    private void Rise()
    {
        var part = MathF.Min(age / TakeSeconds, 1);
        picture.Scale = new Vector2(1 - Ease.InQuad.Apply(part));
        plate.Position = new Vector2(0, 10 + 16 * Ease.OutBack.Apply(part));
        plate.Scale = new Vector2(0.5f + 0.5f * Ease.OutBack.Apply(part));
        // Uses age instead of part, as the plate outlasts the shrinking picture: it's opaque until
        // 0.8 seconds, half faded at 0.9 and gone at 1.
        plate.Alpha = Math.Clamp((1 - age) * 5, 0, 1);
    }
}
