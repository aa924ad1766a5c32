namespace Tarrowind.Bulwarth.Battle.View.Enemies;

public sealed class EnemyUnitController : BattleFigure, IUpdate
{
    private const float ChestHeight = 15, Lift = 14, Leap = 8;

    /// <summary>How far left of x = 0 the nearest enemies start, and half an enemy's width.</summary>
    private const float NearestStart = 48, Reach = 32;

    /// <summary>From his death until he hits the ground.</summary>
    private const float SecondsToGround = 0.3f;

    /// <summary>Lets an enemy under constant fire be seen to attack, instead of wincing all the time.</summary>
    private const double SecondsBetweenWinces = 1.2;

    private readonly ThinBar health;
    private readonly BattleField field;
    private readonly Particles dust = new(Effects.Dust);
    private readonly float height, wall;
    private readonly Recoil recoil;
    private double lastWince;
    private bool hasLetFly, isGloating, isDead;

    /// <param name="height">Height of the figure.</param>
    /// <param name="wall">The x at which his blows land.</param>
    public EnemyUnitController(BattleField field, FigureId figure, float height, float wall) : base(field, figure)
    {
        this.field = field;
        this.height = height;
        this.wall = wall;
        Add(dust);
        // Larger enemies recoil less.
        recoil = Figure.AddComponent(new Recoil(130 / height));
        health = Add(new ThinBar(MathF.Max(26, height * 0.55f))
        {
            Position = new Vector2(0, height + 4),
        });
        Figure.Event += Act;
    }

    /// <summary>Relative to his feet.</summary>
    public Vector2 Middle => new(0, height * 0.4f);

    /// <summary>Just above his health bar, relative to his feet.</summary>
    public Vector2 Top => new(0, height + 10);

    /// <summary>Raised when the animation releases an arrow.</summary>
    public event Action? LetFly;

    /// <summary>The fraction of his health that is left. The bar is hidden until he's hurt.</summary>
    public float Hp
    {
        get => health.Part;
        set
        {
            health.Part = Math.Clamp(value, 0, 1);
            health.Active = value < 1 && !isDead;
        }
    }

    /// <summary>Whether his death has been played to its end.</summary>
    public bool IsDieAnimationComplete => Figure.Track is { Name: "death", IsComplete: true };

    /// <param name="skin">The number of the castle: enemies look different in each.</param>
    public void Begin(int skin)
    {
        Figure.Skin = skin.ToString();
        hasLetFly = false;
        isGloating = false;
        isDead = false;
        StandUp();
        Figure.Play("idle", loop: true);
    }

    /// <summary>
    /// Moves the figure to the enemy's position in the rules. In wide windows, it starts further left, out of sight,
    /// and catches up by x = 0.
    /// </summary>
    public override void MoveTo(Vector3 place)
    {
        var detour = MathF.Max(0, Reach - NearestStart - MathF.Max(field.Visible.X, Beams.Left));
        var start = MathF.Min(0, place.X / NearestStart);
        base.MoveTo(place with { X = place.X - detour * start * start });
    }

    public void SetAttack()
    {
        // Keeps the attack animation while the enemy stands there. A new random choice in every tick would restart it.
        if (Figure.Track?.Name.StartsWith("attack", StringComparison.Ordinal) != true)
            SetAnimation(SelectAnimationForAttack(), loop: true);
    }

    public void GetHit() => recoil.Play();

    public void Update()
    {
        if (isGloating && !IsFrozen)
            Figure.Position = new Vector2(0, Leap * MathF.Abs(Stage.Clock.Swing(seconds: 1, ahead: Position.X * 0.16f)));
    }

    /// <summary>Jumps for joy, as the battle is lost.</summary>
    public void Gloat()
    {
        isGloating = true;
        SetAnimation("idle", loop: true);
    }

    /// <summary>Winces, then resumes what he was doing.</summary>
    public void SetDamage()
    {
        if (Stage.Clock.Now - lastWince < SecondsBetweenWinces || Figure.Track is not { Loops: true } former)
            return;
        lastWince = Stage.Clock.Now;
        Figure.Play("damage", loop: false);
        Figure.Queue(former.Name, loop: true);
    }

    public void SetDeath()
    {
        if (!isDead)
        {
            // The hurricane may have turned the figure upside down.
            StandUp();
            Stage.Sound.Play(Sounds.Poof);
            this.Later(SecondsToGround, dust.Play);
        }

        isDead = true;
        health.Active = false;
        SetAnimation("death", loop: false);
    }

    public void VoiceDamage() => Stage.Sound.Play(Sounds.Ouch);

    /// <summary>Turns head over heels in the hurricane.</summary>
    public void Whirl(float seconds)
    {
        Figure.Rotation += 540 * seconds;
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(Figure.Rotation));
        // Around the figure's middle, not its feet.
        Figure.Position = new Vector2(sin, 1 - cos) * height / 2 + new Vector2(0, Lift);
    }

    /// <summary>Puts him back on his feet after <see cref="Whirl"/>.</summary>
    public void StandUp()
    {
        if (Figure.Rotation != 0)
        {
            Figure.Rotation = 0;
            Figure.Position = Vector2.Zero;
        }
    }

    /// <returns>Whether he has loosed an arrow since the last call.</returns>
    public bool TakeArrow()
    {
        var hasArrow = hasLetFly;
        hasLetFly = false;
        return hasArrow;
    }

    private string SelectAnimationForAttack() => !Figure.Has("attack_1") || !Figure.Has("attack_2") ? "attack"
        : Stage.Chance.NextSingle() > 0.5f ? "attack_1" : "attack_2";

    private void Act(string what)
    {
        switch (what)
        {
            case "hit":
                field.Impacts.Show(new Vector2(wall, Position.Y + ChestHeight), Sounds.WallHit, 0.6f);
                break;
            case "slam":
                field.Impacts.Show(new Vector2(wall, Position.Y + ChestHeight), Sounds.Slam, 1.4f);
                field.Camera.Shake(2.5f, 0.3f);
                break;
            case "shot":
                hasLetFly = true;
                LetFly?.Invoke();
                break;
            case "fall":
                field.Camera.Shake(6, 0.5f);
                dust.Play();
                Stage.Sound.Play(Sounds.Collapse);
                break;
        }
    }
}
