namespace Tarrowind.Bulwarth.Battle.View.Hud;

public sealed class BattleCurrencyViewSystem(IShoppingState shopping, BattleState state, CurrencyTextView gold) : ISystem
{
    public void Initialize() => Run();

    public void Run()
    {
        // The reward is counted on its own page.
        if (!state.battleReward.applyFree)
            gold.Show(shopping.Money);
        gold.ShowFound(state.battleReward.moneyFromField);
    }
}
