namespace Tarrowind.Bulwarth.Battle.View.Hud;

/// <summary>Shows the boosters that the player has left, and asks for confirmation when they tap one.</summary>
public sealed class BoosterViewSystem(BattleWorld world, IReadOnlyList<BoosterButtonView> buttons, BattleScreenSystem screens)
    : ISystem
{
    private readonly Filter boosters = world.Filter<Booster>(), tapped = world.Filter<Booster>().With<Clicked>();

    public void Run()
    {
        foreach (var booster in boosters)
        {
            var type = world.Get<Booster>(booster).type;
            for (var i = 0; i < buttons.Count; i++)
                if (buttons[i].BoosterType == type)
                    buttons[i].Show(world.Get<Amount>(booster).value, world.Has<Blocked>(booster));
        }

        // If a booster has run out, the rules have already replaced the tap with a request for the store.
        foreach (var booster in tapped)
        {
            world.Del<Clicked>(booster);
            if (!world.Has<Blocked>(booster))
                screens.ShowConfirmBooster(world.Get<Booster>(booster).type);
        }
    }
}
