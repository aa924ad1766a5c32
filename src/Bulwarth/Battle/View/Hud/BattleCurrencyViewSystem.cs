namespace Tarrowind.Bulwarth.Battle.View.Hud;

public sealed class BattleCurrencyViewSystem(IShoppingState shopping, BattleState state, CurrencyTextView gold) : ISystem
{
    public void Initialize() => Run();

    public void Run()
    {
        // Once the reward is paid, the result page counts it instead.
        if (!state.battleReward.applyFree)
            gold.Show(shopping.Money);
        gold.ShowFound(state.battleReward.moneyFromField);
    }
}
