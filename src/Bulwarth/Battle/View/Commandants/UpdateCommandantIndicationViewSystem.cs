namespace Tarrowind.Bulwarth.Battle.View.Commandants;

/// <summary>
/// Shows why the commandant can do nothing where he stands: he waits for an item, has no hand free for it, or has brought the
/// wrong one.
/// </summary>
public sealed class UpdateCommandantIndicationViewSystem(BattleWorld world) : ISystem
{
    private const float MaxHintTime = 2;

    private readonly Filter commandants = world.Filter<CommandantView>().With<Inventory>();
    private readonly Filter units = world.Filter<WallUnit>().With<AssignedToPlatform>(), finished = world.Filter<BattleFinish>();
    private bool hasWaited;
    private int brought;

    public void Run()
    {
        foreach (var commandant in commandants)
        {
            var view = world.Get<CommandantView>(commandant).controller;
            var stands = world.Stands(commandant) && finished.IsEmpty;
            var hasMadeRoom = view.FullHands && world.HasEmptySlots(world.Get<Inventory>(commandant));
            if (!stands || hasMadeRoom || world.HasFinishedAction(commandant))
                EndHint(commandant, view);
            if (!stands)
                world.Del<HintShowed>(commandant);

            var waits = stands && world.Has<ProducesItem>(commandant);
            view.TimerWaitItem = waits;
            if (waits && !hasWaited)
                brought = Carried(commandant);
            if (stands && !world.Has<HintShowed>(commandant))
                Hint(commandant, view, hasWaited && !waits);
            hasWaited = waits;
        }
    }

    /// <summary>Shows a hint if there is a reason for one, at most once per stop.</summary>
    /// <param name="wasServed">Whether the commandant's wait at a building has just ended.</param>
    private void Hint(Entity commandant, CommandantController view, bool wasServed)
    {
        var wanted = WantedItem(commandant);
        if (wanted != InventoryItemType.None)
        {
            world.Set(commandant, new WrongItem { neededItem = wanted });
            view.WrongItem.Show(wanted);
        }
        else if (wasServed && !world.HasEmptySlots(world.Get<Inventory>(commandant)) && Carried(commandant) == brought)
        {
            view.SetFullHands();
        }
        else
        {
            return;
        }

        world.Add<HintShowed>(commandant);
        world.StartAction(commandant, MaxHintTime);
    }

    private void EndHint(Entity commandant, CommandantController view)
    {
        view.FullHands = view.WrongItem.Active = false;
        world.Del<WrongItem>(commandant);
        world.EndAction(commandant);
    }

    /// <summary>The item that the defender beside the commandant asks for, if the commandant doesn't have it.</summary>
    private InventoryItemType WantedItem(Entity commandant)
    {
        if (!world.TryGet<StandOnPlatform>(commandant, out var stands) || world.Has<NoRequests>(commandant))
            return InventoryItemType.None;
        var wanted = world.WantedItem(world.FindUnit(units, stands.platformId));
        return world.HasItemByType(world.Get<Inventory>(commandant), wanted) ? InventoryItemType.None : wanted;
    }

    /// <summary>A number that changes whenever the items in his hands do.</summary>
    private int Carried(Entity commandant)
    {
        var number = 0;
        foreach (var slot in world.Get<Inventory>(commandant).slots)
            number = number * 10 + (int)world.GetTypeInSlot(slot);
        return number;
    }
}
