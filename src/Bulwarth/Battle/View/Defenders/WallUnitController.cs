namespace Tarrowind.Bulwarth.Battle.View.Defenders;

/// <summary>A defender's figure and signs.</summary>
public sealed class WallUnitController : BattleFigure, IUpdate
{
    /// <summary>Sparkles at the feet of a selected defender.</summary>
    private static readonly Effect chosen = new(Sprites.Effects.Twinkle)
    {
        Rate = 14, Loops = true, Area = new Vector2(26, 6), Life = (0.5f, 0.9f), Speed = (14, 34), Spread = 20,
        Size = (0.4f, 0.8f), SizeOverLife = [0.2f, 1, 0.6f, 0], Tints = [Theme.Gold],
    };

    /// <summary>Embers, while a booster strengthens him. They're behind him: in front of a face they'd look like spots.</summary>
    private static readonly Effect strength = new(Sprites.Effects.Ember)
    {
        Rate = 20, Loops = true, Area = new Vector2(36, 22), Life = (0.5f, 0.9f), Speed = (12, 30), Spread = 30,
        Size = (0.5f, 0.9f), SizeOverLife = [0.3f, 1, 0.6f, 0],
    };

    private readonly Pool<WallUnitController> pool;
    private readonly Picture toTower = new(Sprites.Battle.Signs.ToTower)
    {
        StandsOnOrigin = true, Active = false, Components = [new Pop()],
    };

    private readonly Picture ring = new(Sprites.Battle.Signs.Chosen) { StandsOnOrigin = true };
    private readonly SceneObject selection = new() { Active = false };
    private readonly TapArea spare;
    private readonly Hop hop = new();
    private readonly Particles booster = new(strength) { Position = new Vector2(0, 16) };
    private readonly Particles sparks = new(Effects.Sparkles with { Delay = Tosses.Seconds }) { Position = new Vector2(0, 22) };

    /// <param name="pool">Gets this view back after the defender has died or left.</param>
    /// <param name="tapped">Called on taps on the defender while he waits for a tower.</param>
    /// <param name="helped">Called on taps on what he asks for.</param>
    public WallUnitController(
        BattleField field,
        FigureId figure,
        Pool<WallUnitController> pool,
        Action<WallUnitController> tapped,
        Action<WallUnitController> helped)
        : base(field, figure)
    {
        this.pool = pool;
        TapArea = new TapArea(24, () => tapped(this)) { Position = new Vector2(0, 18) };
        toTower.Add(new TapArea(17, () => tapped(this)) { Anchor = Anchor.Center });
        UsingItem = new UsingItemController(() => helped(this));
        selection.Add(ring);
        selection.Add(new Particles(chosen));
        Add(booster).SiblingIndex = 0;
        Add(selection).SiblingIndex = 0;
        Figure.AddComponent(hop);
        Add(sparks);
        Add(TapArea);
        var noTower = Signs.Add(new Tooltip(Texts.BattleNoFreeTower)
        {
            Active = false, Anchor = Anchor.BottomLeft, Pivot = new Vector2(0.5f, 0), Position = new Vector2(0, 52),
        });
        spare = Add(new TapArea(24, noTower.Appear) { Position = TapArea.Position });
        Signs.Add(toTower);
        Signs.Add(UsingItem);
    }

    public TapArea TapArea { get; }

    public UsingItemController UsingItem { get; }

    public bool ReceiveClicks
    {
        set => TapArea.Active = value;
    }

    /// <summary>The defender waits, but no tower is free. A tap on him says so.</summary>
    public bool IsSpare
    {
        set => spare.Active = value;
    }

    public bool EnableIconToTower
    {
        set => toTower.Active = value;
    }

    public bool IsSelected
    {
        set => selection.Active = value;
    }

    public bool AttackBooster
    {
        get => booster.Active;
        set => booster.Active = value;
    }

    public void Begin(int castle)
    {
        Figure.Skin = castle.ToString();
        Figure.Play("idle", loop: true);
        hop.Play(1.5f);
        HideSigns();
    }

    public void SetIdle() => SetAnimation("idle", loop: true);

    public void SetRun(float pace)
    {
        EndGesture();
        Walk("run", pace);
    }

    public void SetAttack() => SetAnimation("attack", loop: true);

    /// <summary>Cheers when he is selected.</summary>
    public void Jump() => SetAnimation("cheer", loop: false);

    /// <summary>Cheers as a reminder, if there is a tower for him.</summary>
    public void Remind()
    {
        if (toTower.Active)
            SetAnimation("cheer", loop: false);
    }

    /// <summary>Cheers for the victory.</summary>
    public void Celebrate() => SetAnimation("cheer", loop: true);

    /// <summary>Sparkles and hops because his request has been served.</summary>
    public void PlaySparks()
    {
        sparks.Play();
        this.Later(Tosses.Seconds, () => hop.Play());
    }

    /// <summary>Falls where he stands. In the rules he no longer exists.</summary>
    public void Die()
    {
        HideSigns();
        // An unserved request has usually slowed the animation.
        Speed = 1;
        Stage.Sound.Play(Sounds.Fallen);
        Figure.Play("death", loop: false);
    }

    public void Leave() => pool.Return(this);

    public void Update()
    {
        ring.Scale = new Vector2(1 + 0.07f * Stage.Clock.Swing(seconds: 0.9f));
        toTower.Position = new Vector2(0, 58 + 3 * Stage.Clock.Swing(seconds: 1.25f));
        if (Figure.Track is { Name: "death", IsComplete: true })
            Leave();
    }

    private void HideSigns()
    {
        UsingItem.Item = default;
        ReceiveClicks = IsSpare = EnableIconToTower = IsSelected = AttackBooster = false;
    }
}
