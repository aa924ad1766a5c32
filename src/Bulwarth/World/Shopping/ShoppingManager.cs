namespace Tarrowind.Bulwarth.World.Shopping;

public interface IShoppingState
{
    CurrencyAmount Money { get; }

    CurrencyAmount Crystals { get; }
}

public sealed class ShoppingState : IShoppingState
{
    public CurrencyAmount Money { get; internal set; }

    public CurrencyAmount Crystals { get; internal set; }
}

/// <summary>The player's gold and crystals.</summary>
public sealed class ShoppingManager(ShoppingState state, ISaveProvider saveProvider) : ISaveable
{
    public IShoppingState State => state;

    public void Initialize()
    {
        saveProvider.AddSaveable(this);
        var data = saveProvider.GetSaveDataByKey("shopping")?.Data ?? JSONNode.Object();
        state.Crystals = Read(data["crystals"]);
        state.Money = Read(data["money"]);

        static CurrencyAmount Read(JSONNode text) => PDouble.TryParse(text.Text, out var amount) ? amount.Value : 0;
    }

    /// <summary>Nothing and less than nothing change nothing.</summary>
    public void AddMoney(CurrencyAmount amount) => state.Money += Math.Max(0, amount);

    public void AddCrystals(CurrencyAmount amount) => state.Crystals += Math.Max(0, amount);

    public bool IsEnoughMoney(CurrencyAmount amount) => amount <= state.Money;

    public bool IsEnoughCrystals(CurrencyAmount amount) => amount <= state.Crystals;

    public void SpendMoney(CurrencyAmount amount, Block? onSuccess, FailBlock? onFail)
    {
        if (!IsEnoughMoney(amount))
        {
            onFail.SafeInvoke();
            return;
        }

        state.Money -= amount;
        onSuccess.SafeInvoke();
    }

    public void SpendCrystals(CurrencyAmount amount, Block? onSuccess, FailBlock? onFail)
    {
        if (!IsEnoughCrystals(amount))
        {
            onFail.SafeInvoke();
            return;
        }

        state.Crystals -= amount;
        onSuccess.SafeInvoke();
    }

    public SaveData ToSaveData()
    {
        var data = JSONNode.Object();
        data["crystals"] = state.Crystals.ToString();
        data["money"] = state.Money.ToString();
        return new SaveData("shopping", data);
    }
}
