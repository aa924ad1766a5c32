using System.Numerics;
using Tarrowind.Bulwarth.Battle.Model;
using Tarrowind.Bulwarth.Battle.View.Signs;
using Tarrowind.Content;
using Tarrowind.Engine.Drawing;
using Tarrowind.Engine.Objects;

namespace Tarrowind.Bulwarth.Battle.View.Commandants;

/// <summary>The player himself.</summary>
public sealed class CommandantController : BattleFigure, IUpdate
{
    private static readonly Vector2 overHead = new(0, 66);

    private readonly Picture rightHand = new() { StandsOnOrigin = true, Scale = new Vector2(0.6f) };
    private readonly Picture leftHand = new() { StandsOnOrigin = true, Scale = new Vector2(0.6f) };
    private readonly Picture speed = new(Sprites.Battle.Signs.Speed) { StandsOnOrigin = true, Active = false };
    private readonly SceneObject fullHands = new() { Active = false, Position = overHead };
    private readonly SceneObject timerWaitItem = new() { Active = false, Position = overHead };
    private readonly Picture rightItem = new() { Scale = new Vector2(0.55f) };
    private readonly Picture leftItem = new() { Position = new Vector2(7, -1), Scale = new Vector2(0.55f) };
    private readonly Picture clock = new(Sprites.Icons.Clock) { Scale = new Vector2(0.6f) };
    private (InventoryItemType Right, InventoryItemType Left) items;
    private string hands = "";

    public CommandantController(BattleField field) : base(field, Figures.Commandant)
    {
        Add(speed);
        fullHands.Add(new Picture(Sprites.Battle.Signs.Bubble) { StandsOnOrigin = true });
        fullHands.Add(rightItem);
        fullHands.Add(leftItem);
        fullHands.Add(new Picture(Sprites.Icons.Cross) { Width = 16, Position = new Vector2(10, -9) });
        timerWaitItem.Add(new Picture(Sprites.Battle.Signs.Bubble) { StandsOnOrigin = true });
        timerWaitItem.Add(clock);
        Signs.Add(timerWaitItem);
        Signs.Add(fullHands);
        Signs.Add(WrongItem);
        SetIdle();
    }

    /// <summary>What the defender beside him needs instead.</summary>
    public WrongItemController WrongItem { get; } = new() { Active = false, Position = overHead };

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

    private bool IsVictorious => Figure.Track?.Name.StartsWith("victory") == true;

    public void SetItems(InventoryItemType right, InventoryItemType left)
    {
        if (items == (right, left))
            return;
        if (items.Right == InventoryItemType.None && right != InventoryItemType.None
            || items.Left == InventoryItemType.None && left != InventoryItemType.None)
            Stage.Sound.Play(Sounds.Take);
        items = (right, left);
        rightHand.Sprite = rightItem.Sprite = ItemSign.SpriteOf(right);
        leftHand.Sprite = leftItem.Sprite = ItemSign.SpriteOf(left);
        rightItem.Position = left == InventoryItemType.None ? Vector2.Zero : new Vector2(-7, 1);
    }

    public void SetIdle()
    {
        if (IsVictorious)
            return;
        SetAnimation("idle", loop: true);
        if (Figure.Track?.Name == "idle")
            Hold("item_2_2", "item_2_1");
    }

    /// <param name="heading">Degrees in steps of 45: 180 is right, 270 up.</param>
    public void SetRun(int heading, float pace)
    {
        if (IsVictorious)
            return;
        // He turns his face or his back to the player where he walks down or up.
        var (clip, right, left) = heading switch
        {
            45 or 90 => ("run_1", "item_1_1", "item_1_2"),
            135 or 315 => ("run_3", "item_3_2", "item_3_1"),
            225 or 270 => ("run_4", "item_4_1", "item_4_2"),
            _ => ("run_2", "item_2_2", "item_2_1"),
        };
        // On the run there is no time to finish a gesture.
        if (Figure.Track is { Loops: false })
            Figure.Clear();
        Figure.FacesLeft = heading is 0 or 315;
        speed.Mirrored = Figure.FacesLeft;
        speed.Position = new Vector2(Figure.FacesLeft ? 20 : -20, 18);
        Walk(clip, pace);
        Hold(right, left);
    }

    /// <param name="hand">1 is the right one.</param>
    public void SetDropItem(int hand)
    {
        Gesture(hand == 1 ? "drop_2_1" : "drop_2_2");
        Stage.Sound.Play(Sounds.HandOver);
    }

    public void SetPutOnFire(int hand)
    {
        Gesture(hand == 1 ? "fire_1" : "fire_2");
        Stage.Sound.Play(Sounds.Extinguish);
    }

    public void SetFullHands()
    {
        FullHands = true;
        Gesture("full");
        Hold("item_1_1", "item_1_2");
        Stage.Sound.Play(Sounds.Denied);
    }

    /// <summary>In one of seven ways, for the rest of the battle.</summary>
    public void SetVictory()
    {
        if (IsVictorious)
            return;
        Figure.FacesLeft = false;
        Figure.Play($"victory_{Random.Shared.Next(1, 8)}", loop: true);
        Hold("item_1_1", "item_1_2");
        Stage.Sound.Play(Sounds.Cheer);
    }

    public void Update()
    {
        var time = (float)(Stage.Clock.Now % 100);
        clock.Rotation = 8 * MathF.Sin(time * 5);
        speed.Alpha = 0.6f + 0.4f * MathF.Sin(time * 22);
    }

    private void Gesture(string clip)
    {
        if (!IsVictorious)
            Figure.Play(clip, loop: false);
    }

    /// <summary>Each side from which he is seen has hands of its own.</summary>
    private void Hold(string right, string left)
    {
        if (hands == right)
            return;
        hands = right;
        Figure.Bone(right).Add(rightHand);
        Figure.Bone(left).Add(leftHand);
    }
}
