using Tarrowind.Bulwarth.Battle.UI.Views;
using Tarrowind.Bulwarth.World.Shopping;
using Tarrowind.Engine.Entities;

namespace Tarrowind.Bulwarth.Battle.View.Hud;

public sealed class BattleCurrencyViewSystem(IShoppingState shopping, CurrencyTextView gold) : ISystem
{
    public void Initialize() => Run();

    public void Run() => gold.Show(shopping.Money);
}
