using Tarrowind.Bulwarth.Battle.Model;
using Tarrowind.Bulwarth.Battle.UI.Views;
using Tarrowind.Bulwarth.World.Shopping;
using Tarrowind.Engine.Entities;

namespace Tarrowind.Bulwarth.Battle.View.Hud;

public sealed class BattleCurrencyViewSystem(IShoppingState shopping, BattleState state, CurrencyTextView gold) : ISystem
{
    public void Initialize() => Run();

    public void Run()
    {
        gold.Show(shopping.Money);
        gold.ShowFound(state.battleReward.moneyFromField);
    }
}
