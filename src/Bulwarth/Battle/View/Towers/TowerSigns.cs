namespace Tarrowind.Bulwarth.Battle.View.Towers;

/// <summary>The signs of a tower, in front of all figures. Their position is the middle of the platform.</summary>
public sealed class TowerSigns : SceneObject, IUpdate
{
    /// <summary>
    /// The middle of the sign that calls the commandant here, for the tower or its defender. It fits between the heads of the two
    /// men, and below the tower above.
    /// </summary>
    public static readonly Vector2 Request = new(3, 36);

    private readonly Picture marker = new(Sprites.Battle.Signs.Marker) { Active = false, Components = [new Pop()] };
    private readonly Picture star = new(Sprites.Icons.Star) { Width = 19, Position = new Vector2(0, 17), Active = false };
    private readonly SceneObject flag = new()
    {
        Active = false,
        Components = [new Pop()],
        Children =
        [
            new Picture(Sprites.Battle.Signs.Pole) { StandsOnOrigin = true },
            new Cloth(Sprites.Battle.Buildings.Flag) { Position = new Vector2(1, 25) },
        ],
    };

    private readonly Bubble thirst = new(new Picture(Sprites.Battle.Items.Water) { Scale = new Vector2(0.62f) })
    {
        IsUrgent = true, Position = Request,
    };

    private readonly Tooltip? whenBuilt;

    /// <param name="builtFrom">The wave in which the tower is built; 0 if it already stands.</param>
    /// <param name="tapped">Called on taps on the tower's requests.</param>
    public TowerSigns(int builtFrom, Action tapped)
    {
        if (builtFrom > 0)
        {
            whenBuilt = Add(Tooltip.Locked(builtFrom));
            whenBuilt.Position = new Vector2(0, 34);
        }

        marker.Add(star);
        marker.Add(new TapArea(17, tapped) { Anchor = Anchor.Center });
        Repair.Add(new TapArea(18, tapped) { Anchor = Anchor.Center });
        thirst.Add(new TapArea(17, tapped));
        Add(flag);
        Add(marker);
        Add(thirst);
        Add(Repair);
        Add(Quenching);
    }

    public RepairRing Repair { get; } = new()
    {
        // A ruin is lower than a tower.
        Active = false, Position = Request - new Vector2(0, 12), Components = [new Pop()],
    };

    /// <summary>Progress in putting out a fire.</summary>
    public WorkBar Quenching { get; } = new() { Position = Request - new Vector2(0, 20) };

    /// <summary>Whether the selected defender could go here.</summary>
    public bool Marked
    {
        set => marker.Active = value;
    }

    /// <summary>Whether the selected defender would be stronger here than elsewhere.</summary>
    public bool IsMadeForHim
    {
        set => star.Active = value;
    }

    /// <summary>Whether a defender is on his way here.</summary>
    public bool Flagged
    {
        set => flag.Active = value;
    }

    public bool WantsWater
    {
        set => thirst.Active = value;
    }

    public void TellWhenBuilt() => whenBuilt?.Appear();

    public void Update() => marker.Position = new Vector2(0, 26 + 4 * MathF.Abs(Stage.Clock.Swing(seconds: 1.6f)));
}
