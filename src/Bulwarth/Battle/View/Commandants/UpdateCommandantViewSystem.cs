/*
 * Brings the commandant's figure in line with the battle world on each run: his place, his
 * animation, the items in his hands and whether he can be seen. Initialize has to come first,
 * because Run only finds commandants that have the CommandantView it sets. Carry goes through the
 * inventory slots, lets Drop send off what was given or thrown away, and then has the hand take
 * what the slot holds now. Drop uses up the Dropped and ForceDropped marks, so each drop is
 * handled once.
 */
namespace Tarrowind.Bulwarth.Battle.View.Commandants;

/// <summary>Shows the commandant as he walks, carries, hands over and cheers.</summary>
public sealed class UpdateCommandantViewSystem(BattleWorld world, BattleField field) : ISystem
{
    // Relative to where he stands on a platform.
    private static readonly Vector2 middleOfTower = new(-20, 10), chestOfDefender = new(-40, 18);

    private readonly Filter arriving = world.Filter<Commandant>().With<Position>();
    private readonly Filter commandants = world.Filter<CommandantView>().With<Inventory>();
    private readonly Filter buildings = world.Filter<BuildingView>();
    private readonly Filter victory = world.Filter<BattleFinish>().With<BattleWon>();
    /// <summary>
    /// The target of the latest handover, kept between runs. Drop sets both fields when the first
    /// hand opens, and Toss reads them for either hand.
    /// </summary>
    private Vector2 receiver;
    private bool receiverIsFire;

    /// <summary>Shows the commandant as soon as the scene opens.</summary>
    public void Initialize()
    {
        foreach (var commandant in arriving)
        {
            var view = field.People.Add(new CommandantController(field));
            view.MoveTo(world.Get<Position>(commandant).position);
            world.Set(commandant, new CommandantView { controller = view });
        }
    }

    public void Run()
    {
        foreach (var commandant in commandants)
        {
            var view = world.Get<CommandantView>(commandant).controller;
            // Place and facing come before Carry, since the tosses start from and aim by
            // view.Position and Figure.FacesLeft.
            view.MoveTo(world.Get<Position>(commandant).position);
            Move(commandant, view);
            Carry(commandant, view);
            // Hidden while he repairs a tower from inside.
            if (!world.Has<InvisibleBlock>(commandant))
                view.Active = !world.Has<Invisible>(commandant);
        }
    }

    private void Move(Entity commandant, CommandantController view)
    {
        // A path without points left counts as standing, even while MovesToPosition is still
        // there.
        var isMoving = world.TryGet<MovesToPosition>(commandant, out var way) && way.points.Count > 0;
        view.ShowBoosterAnimation = isMoving && world.Has<SuperSpeedBooster>(commandant);
        if (!victory.IsEmpty)
        {
            view.SetVictory();
        }
        else if (isMoving && world.TryGet<MovingDirection>(commandant, out var direction))
        {
            // Whole degrees, with a full turn wrapped: 359.7 rounds to 360 and becomes 0. A
            // negative angle keeps its sign.
            view.SetRun((int)MathF.Round(direction.Angle) % 360, world.Get<Movable>(commandant).moveSpeed);
        }
        else
        {
            if (world.Has<StandOnPlatform>(commandant))
                view.Figure.FacesLeft = true;
            view.SetIdle();
        }
    }

    private void Carry(Entity commandant, CommandantController view)
    {
        var slots = world.Get<Inventory>(commandant).slots;
        for (var i = 0; i < slots.Count; i++)
        {
            // Slots count from 0, hands from 1. Drop goes first, before Take changes what this
            // hand shows.
            Drop(commandant, slots[i], view, i + 1);
            var item = world.HeldIn(slots[i]);
            // Take is called only when hand and slot differ, so an unchanged item isn't picked up
            // again on every run. A new item comes from the building he was sent to.
            if (view.ItemIn(i + 1) != item)
                view.Take(i + 1, item, BuildingOf(commandant) + new Vector2(-22, -9));
        }

        // Deleted only after the loop, as Drop and ReceiverOf read it there. A hand that opens in
        // a later run relies on receiverIsFire instead.
        world.Del<PutsOnFire>(commandant);
    }

    private void Drop(Entity commandant, Entity slot, CommandantController view, int hand)
    {
        if (!world.Has<Dropped>(slot))
            return;
        var isThrownAway = world.Has<ForceDropped>(slot);
        // Remembers the receiver for both hands: when the second one opens, the commandant may have left.
        if (hand == 1 && !isThrownAway)
        {
            receiver = ReceiverOf(commandant, view);
            receiverIsFire = world.Has<PutsOnFire>(commandant);
        }

        // Without LetsGo nothing flies, but the marks below are cleared all the same.
        if (world.Has<LetsGo>(slot))
            Toss(view, hand, isThrownAway);
        world.Del<Dropped>(slot);
        world.Del<ForceDropped>(slot);
    }

    private void Toss(CommandantController view, int hand, bool isThrownAway)
    {
        // Lost items land 17 to the side he faces and ignore the receiver, which is why Drop
        // leaves it alone for them.
        if (isThrownAway)
            view.SetDropItem(hand, view.Position + new Vector2(view.Figure.FacesLeft ? -17 : 17, 3), isLost: true);
        else if (receiverIsFire)
            view.SetPutOnFire(hand, receiver);
        else
            view.SetDropItem(hand, receiver, isLost: false);
    }

    /// <summary>Where the item goes: to the fire or defender on his platform, or else to the building that uses it up.</summary>
    private Vector2 ReceiverOf(Entity commandant, CommandantController view) =>
        world.Has<PutsOnFire>(commandant) ? view.Position + middleOfTower
        : world.Has<StandOnPlatform>(commandant) ? view.Position + chestOfDefender
        : BuildingOf(commandant) + new Vector2(0, 20);

    /// <summary>The position of the building that he was sent to.</summary>
    private Vector2 BuildingOf(Entity commandant)
    {
        foreach (var building in buildings)
            if (world.Get<Placement>(building).placeId == world.Get<Placement>(commandant).placeId)
                return world.Get<BuildingView>(building).controller.Position;
        // If no building shares his placeId, his own position stands in, so the item starts or
        // ends at him.
        return world.Get<CommandantView>(commandant).controller.Position;
    }
}
