namespace Tarrowind.Bulwarth.World.FortuneWheel;

/// <summary>Keeps the player's spins of the wheel of fortune.</summary>
public sealed class FortuneManager(FortuneState state, ISaveProvider saveProvider) : ISaveable
{
    public FortuneState State => state;

    public void Initialize()
    {
        saveProvider.AddSaveable(this);
        var data = saveProvider.GetSaveDataByKey("fortune")?.Data ?? JSONNode.Object();
        state.FreeSpins = data["free_spins"].AsInt();
        state.TotalSpins = data["total_spins"].AsInt();
    }

    /// <summary>Bonus codes may bring spins.</summary>
    public void AddBasicParameters(JSONNode data) => state.FreeSpins = Math.Max(0, state.FreeSpins + data["spins"].AsInt());

    public SaveData ToSaveData()
    {
        var data = JSONNode.Object();
        data["free_spins"] = state.FreeSpins;
        data["total_spins"] = state.TotalSpins;
        return new SaveData("fortune", data);
    }
}
