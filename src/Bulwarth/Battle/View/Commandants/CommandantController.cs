namespace Tarrowind.Bulwarth.Battle.View.Commandants;

/// <summary>The commandant's figure, with what he carries and the hints over his head.</summary>
public sealed class CommandantController : BattleFigure, IUpdate
{
    private static readonly Vector2 overHead = new(0, 66);

    private readonly Hand right = new(), left = new();
    private readonly Picture speed = new(Sprites.Battle.Signs.Speed) { StandsOnOrigin = true, Active = false };
    private readonly Picture clock = new(Sprites.Icons.Clock) { Scale = new Vector2(0.6f) };
    private readonly Bubble fullHands, timerWaitItem;
    private readonly Particles dust = new(Effects.Dust with { Burst = 5, Size = (0.25f, 0.5f), Speed = (15, 45) });
    private readonly Hop hop = new();
    private readonly Tosses tosses;
    private string hands = "";
    private bool isRunning;

    public CommandantController(BattleField field) : base(field, Figures.Commandant)
    {
        tosses = field.Tosses;
        Figure.AddComponent(hop);
        Add(speed);
        Add(dust).SiblingIndex = 0;
        timerWaitItem = Signs.Add(new Bubble(clock) { Position = overHead });
        var cross = new Picture(Sprites.Icons.Cross) { Width = 16, Position = new Vector2(10, -9) };
        fullHands = Signs.Add(new Bubble(right.InBubble, left.InBubble, cross) { Position = overHead });
        Signs.Add(WrongItem);
        SetIdle();
    }

    /// <summary>Names the item that he should have brought. It's on the front of the tower, clear of other signs.</summary>
    public WrongItemController WrongItem { get; } = new() { Position = new Vector2(-20, -17) };

    public bool FullHands
    {
        get => fullHands.Active;
        set => fullHands.Active = value;
    }

    public bool TimerWaitItem
    {
        set => timerWaitItem.Active = value;
    }

    public bool ShowBoosterAnimation
    {
        set => speed.Active = value;
    }

    private bool IsVictorious => Figure.Track?.Name.StartsWith("victory", StringComparison.Ordinal) == true;

    /// <param name="hand">1 is the right hand, 2 the left.</param>
    public InventoryItemType ItemIn(int hand) => HandOf(hand).Item;

    /// <param name="source">Where the item flies from.</param>
    public void Take(int hand, InventoryItemType item, Vector2 source)
    {
        HandOf(hand).Hold(item);
        right.InBubble.Position = left.Item == InventoryItemType.None ? Vector2.Zero : new Vector2(-7, 1);
        if (item == InventoryItemType.None)
            return;
        tosses.Throw(item, source, PlaceOf(hand));
        Stage.Sound.Play(Sounds.Take);
    }

    public void SetIdle()
    {
        if (IsVictorious)
            return;
        Run(false);
        SetAnimation("idle", loop: true);
        if (Figure.Track?.Name == "idle")
            Hold("item_2_2", "item_2_1");
    }

    /// <param name="heading">Degrees in steps of 45: 180 is right, 270 up.</param>
    public void SetRun(int heading, float pace)
    {
        if (IsVictorious)
            return;
        Run(true);
        // He is seen from the front when he walks straight down, and from behind when he walks straight up.
        var (clip, right, left) = heading switch
        {
            45 or 90 => ("run_1", "item_1_1", "item_1_2"),
            135 or 315 => ("run_3", "item_3_2", "item_3_1"),
            225 or 270 => ("run_4", "item_4_1", "item_4_2"),
            _ => ("run_2", "item_2_2", "item_2_1"),
        };
        EndGesture();
        Figure.FacesLeft = heading is 0 or 315;
        speed.Mirrored = Figure.FacesLeft;
        speed.Position = new Vector2(Figure.FacesLeft ? 20 : -20, 18);
        Walk(clip, pace);
        Hold(right, left);
    }

    /// <param name="target">Where the item flies to.</param>
    /// <param name="isLost">Whether the item is thrown away, not handed over.</param>
    public void SetDropItem(int hand, Vector2 target, bool isLost)
    {
        Gesture(hand == 1 ? "drop_2_1" : "drop_2_2");
        tosses.Throw(ItemIn(hand), PlaceOf(hand), target, isLost);
        Stage.Sound.Play(isLost ? Sounds.Drop : Sounds.HandOver);
    }

    public void SetPutOnFire(int hand, Vector2 target)
    {
        Gesture(hand == 1 ? "fire_1" : "fire_2");
        tosses.Throw(ItemIn(hand), PlaceOf(hand), target);
        Stage.Sound.Play(Sounds.Extinguish);
    }

    public void SetFullHands()
    {
        FullHands = true;
        Gesture("full");
        Hold("item_1_1", "item_1_2");
        Stage.Sound.Play(Sounds.Denied);
    }

    /// <summary>Cheers in one of seven ways, for the rest of the battle.</summary>
    public void SetVictory()
    {
        if (IsVictorious)
            return;
        Figure.FacesLeft = false;
        Figure.Play($"victory_{Stage.Chance.Next(1, 8)}", loop: true);
        Hold("item_1_1", "item_1_2");
        Stage.Sound.Play(Sounds.Cheer);
    }

    public void Update()
    {
        right.Update(Stage.Clock.Delta);
        left.Update(Stage.Clock.Delta);
        clock.Rotation = 8 * Stage.Clock.Swing(seconds: 1.25f);
        speed.Alpha = 0.6f + 0.4f * Stage.Clock.Swing(seconds: 0.3f);
    }

    private Hand HandOf(int hand) => hand == 1 ? right : left;

    private Vector2 PlaceOf(int hand) => Position + new Vector2(hand == 1 ^ Figure.FacesLeft ? 9 : -9, 21);

    /// <summary>Hops and raises dust when he sets out or halts.</summary>
    private void Run(bool runs)
    {
        if (isRunning == runs)
            return;
        isRunning = runs;
        hop.Play(0.7f);
        dust.Play();
    }

    private void Gesture(string clip)
    {
        if (!IsVictorious)
            Figure.Play(clip, loop: false);
    }

    /// <summary>Attaches the carried items to the bones with these names. Each of the figure's views has its own hands.</summary>
    private void Hold(string right, string left)
    {
        if (hands == right)
            return;
        hands = right;
        Figure.Bone(right).Add(this.right.InHand);
        Figure.Bone(left).Add(this.left.InHand);
    }

    /// <summary>The item in one hand, shown there and in the bubble that says that no hand is free.</summary>
    private sealed class Hand
    {
        private const float GrowSeconds = 0.2f, Size = 0.6f;

        public readonly Picture InHand = new() { StandsOnOrigin = true };
        public readonly Picture InBubble = new() { Position = new Vector2(7, -1), Scale = new Vector2(0.55f) };
        private float age;

        public InventoryItemType Item { get; private set; }

        public void Hold(InventoryItemType item)
        {
            Item = item;
            age = 0;
            InHand.Sprite = InBubble.Sprite = ItemViewConfig.Sprite(item);
            Update(0);
        }

        /// <summary>The item pops up in the hand when its flight is over.</summary>
        public void Update(float seconds)
        {
            age += seconds;
            InHand.Scale = new Vector2(Size * Ease.OutBack.Apply(Math.Clamp((age - Tosses.Seconds) / GrowSeconds, 0, 1)));
        }
    }
}
