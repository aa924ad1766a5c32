/*
 * Works out each defender's animation, request sign and waiting marks afresh from his components
 * on every run. Move picks the animation and ShowRequest handles the sign; the marks for a
 * defender without a tower follow at the end of Run. It also changes the world: JumpAnim is
 * deleted once the cheer has been started, and CreateShot whenever he isn't attacking.
 */
namespace Tarrowind.Bulwarth.Battle.View.Defenders;

/// <summary>Shows defenders as they walk, fight and wait, and what they ask for.</summary>
public sealed class UpdateUnitViewSystem(BattleWorld world) : ISystem
{
    private readonly Filter units = world.Filter<WallUnitView>(), finished = world.Filter<BattleFinish>();
    private readonly Filter victory = world.Filter<BattleFinish>().With<BattleWon>();
    private readonly Filter strengthened = world.Filter<Commandant>().With<SuperDamageBooster>();
    private readonly Filter visiting = world.Filter<Commandant>().With<StandOnPlatform>();
    private readonly Filter freeTowers = world.FreePlatforms();

    public void Run()
    {
        foreach (var unit in units)
        {
            var view = world.Get<WallUnitView>(unit).controller;
            view.MoveTo(world.Get<Position>(unit).position);
            view.Figure.FacesLeft = !world.Has<ComingBack>(unit);
            if (world.Has<JumpAnim>(unit))
                view.Jump();
            world.Del<JumpAnim>(unit);
            Move(unit, view);
            ShowRequest(unit, view);
            // The embers need a target too, so they go out between fights although the booster
            // still runs.
            view.AttackBooster = !strengthened.IsEmpty && world.Has<Placement>(unit) && world.Has<Target>(unit);

            var isIdle = !world.Has<AssignedToPlatform>(unit) && !world.Has<MovesToPosition>(unit) && finished.IsEmpty;
            var isSelected = isIdle && world.Has<Selected>(unit);
            // While he is idle, either ReceiveClicks or IsSpare is on, never both: with a free
            // tower a tap selects him, without one it brings up the tooltip. The icon also goes
            // once he is selected.
            view.ReceiveClicks = isIdle && !freeTowers.IsEmpty;
            view.IsSpare = isIdle && freeTowers.IsEmpty;
            view.EnableIconToTower = isIdle && !isSelected && !freeTowers.IsEmpty;
            view.IsSelected = isSelected;
        }
    }

    private void Move(Entity unit, WallUnitController view)
    {
        // At a multiplier of 0 he stops attacking even with a target in reach. The early return
        // keeps his CreateShot, which is deleted in all other cases.
        if (world.Has<AssignedToPlatform>(unit) && !world.Has<MovesToPosition>(unit) && world.Has<Target>(unit)
            && world.Get<UnitEndItemAttackMultiplier>(unit).multValue > 0)
        {
            view.SetAttack();
            return;
        }

        // Drops a shot whose target has fallen. It would hit the next enemy before the attack animation plays again.
        world.Del<CreateShot>(unit);
        // Walking comes before cheering, so a defender on his way when the battle is won runs on
        // and celebrates on arrival.
        if (world.Has<MovesToPosition>(unit))
            view.SetRun(world.Get<Movable>(unit).moveSpeed);
        else if (!victory.IsEmpty)
            view.Celebrate();
        else
            view.SetIdle();
    }

    private void ShowRequest(Entity unit, WallUnitController view)
    {
        // A breaking tower hides its defender's request. If the request ends then, it hasn't been served.
        var isOnTower = finished.IsEmpty && world.Has<AssignedToPlatform>(unit) && !world.Has<MovesToPosition>(unit)
            && !world.Has<BlockComingBackMoveUnit>(unit) && !world.Has<BlockComingBackDeadUnit>(unit);
        var item = isOnTower && world.IsBusy(unit) ? world.WantedItem(unit) : InventoryItemType.None;
        // Item still holds what the last run showed, so this test has to stay ahead of the
        // assignment below. A sign without an open request behind it means that he was served.
        if (isOnTower && view.UsingItem.Item != InventoryItemType.None && !world.HasOpenRequest(unit))
            view.PlaySparks();
        // Set before Item, whose setter reads GivesWay to start a new sign in the right place
        // instead of sliding it there.
        view.UsingItem.GivesWay = isOnTower && !visiting.IsEmpty
            && world.Get<StandOnPlatform>(visiting.First).platformId == world.Get<AssignedToPlatform>(unit).platformId;
        view.UsingItem.Item = item;
        // The multiplier becomes the loss on the tag: 0.7 is shown as -30.
        if (item != InventoryItemType.None)
            view.UsingItem.Show(world.PatienceOf(unit), world.Get<UnitEndItemAttackMultiplier>(unit).multValue);
    }
}
