namespace Tarrowind.Bulwarth.World.Upgrading;

public interface IUpgradingState
{
    /// <summary>The currency of the perks.</summary>
    int SkillPoints { get; set; }

    /// <summary>The upgrades bought for this castle. A new castle starts with none.</summary>
    UpgradesStorage GetStorageByKey(int castle);
}

public sealed class UpgradingState : IUpgradingState
{
    public int SkillPoints { get; set; }

    /// <summary>By castle.</summary>
    public Dictionary<int, UpgradesStorage> Upgrades { get; set; } = [];

    public UpgradesStorage GetStorageByKey(int castle)
    {
        if (!Upgrades.TryGetValue(castle, out var storage))
            Upgrades[castle] = storage = new UpgradesStorage();
        return storage;
    }
}
