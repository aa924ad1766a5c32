namespace Tarrowind.Bulwarth.Battle.View.Shots;

/// <summary>An arrow, knife or bolt in the air.</summary>
public sealed class ShotController : SceneObject
{
    /// <summary>Height above the feet. The rules aim at the feet.</summary>
    public const float ChestHeight = 15;

    /// <summary>Height of a shot's arc, as a fraction of the distance.</summary>
    private const float Height = 0.07f;

    /// <summary>Units flown until the trail has its full length. Any sooner, it would cover the shooter.</summary>
    private const float FullTrail = 60;

    /// <summary>From a magician's hands to the tip of his staff, and from an enemy's feet to his chest.</summary>
    private static readonly Vector2 staff = new(-22, 5), chest = new(0, ChestHeight);

    private readonly CastleLook look;
    private readonly Picture trail = new() { StandsOnOrigin = true }, missile = new() { StandsOnOrigin = true };
    private Vector2 from, aim;

    /// <summary>From the shot's start in the rules to where it appears.</summary>
    private Vector2 offset;

    public ShotController(CastleLook look)
    {
        this.look = look;
        Children = [trail, missile];
    }

    public bool IsSeen => missile.Active;

    public void PrepareState(WallUnitType type)
    {
        (missile.Sprite, trail.Sprite) = type switch
        {
            WallUnitType.Thrower => (look.Knife, Sprites.Battle.Shots.KnifeTrail),
            WallUnitType.Magician => (look.Bolt, look.BoltTrail),
            _ => (look.Arrow, Sprites.Battle.Shots.Trail),
        };
        offset = type == WallUnitType.Magician ? staff : Vector2.Zero;
        missile.Active = trail.Active = true;
        // Thrown knives are silent until they hit.
        if (type != WallUnitType.Thrower)
            Stage.Sound.Play(type == WallUnitType.Magician ? Sounds.MagicBolt : Sounds.Arrow);
    }

    /// <param name="isSeen">Whether the animation has just released an arrow. Always false for melee enemies.</param>
    public void PrepareStateForEnemy(bool isSeen)
    {
        offset = chest;
        missile.Active = trail.Active = isSeen;
        if (!isSeen)
            return;
        missile.Sprite = look.EnemyShot;
        trail.Sprite = look.EnemyTrail;
        Stage.Sound.Play(look.EnemyShotSound);
    }

    /// <param name="aim">Where the shot ends in the rules, at the height of its target's feet.</param>
    public void Begin(Vector2 from, Vector2 aim)
    {
        this.from = from;
        this.aim = aim;
        Position = from + offset;
        Point(aim + chest - Position);
    }

    /// <param name="place">The shot's position in the rules.</param>
    /// <param name="target">The middle of the enemy that the shot is meant for; null if there is none.</param>
    public void Fly(Vector2 place, Vector2? target)
    {
        var length = Vector2.Distance(from, aim);
        var flown = Vector2.Distance(from, place);
        var part = length > 0 ? MathF.Min(flown / length, 1) : 1;
        var end = target ?? aim + chest;
        var next = place + offset * (1 - part) + (end - aim) * part + new Vector2(0, length * Height * 4 * part * (1 - part));
        trail.Scale = new Vector2(MathF.Min(flown / FullTrail, 1), 1);
        if (next == Position)
            return;
        Point(next - Position);
        Position = next;
    }

    private void Point(Vector2 way) => Rotation = float.RadiansToDegrees(MathF.Atan2(way.Y, way.X));
}
