namespace Tarrowind.Bulwarth.Battle.Model.Components;

// What enemies leave behind. A tap collects it, or it vanishes.

public struct Gold
{
    public CurrencyAmount amount;
}

public struct Trophy;
