/*
 * Connects the upgrade state with the save provider and the configured prices. Initialize
 * registers the manager and fills the state from the save, and ToSaveData builds the same JSON
 * shape back from it. Spending changes only the state in memory until a save is made.
 */
namespace Tarrowind.Bulwarth.World.Upgrading;

/// <summary>Keeps upgrades and skill points in the save, and spends the points.</summary>
public sealed class UpgradingManager(UpgradingState state, GameConfiguration config, ISaveProvider saveProvider) : ISaveable
{
    private static readonly UpgradeType[] perks =
        [UpgradeType.AddUnitsDmg, UpgradeType.Production, UpgradeType.TowerHeal, UpgradeType.ExtraSlot];

    public IUpgradingState State => state;

    public void Initialize()
    {
        // Without a saved entry, an empty object stands in for the data. The dictionary is then
        // replaced, so storages fetched earlier no longer belong to the state.
        saveProvider.AddSaveable(this);
        var data = saveProvider.GetSaveDataByKey("upgrades")?.Data ?? JSONNode.Object();
        state.SkillPoints = data["skill_points"].AsInt();
        state.Upgrades = [];
        foreach (var castle in data["upgrades_by_castle"])
            state.Upgrades[castle["castle"].AsInt()] = UpgradesStorage.Read(castle);
    }

    public bool IsEnoughTokens(int needAmount) => state.SkillPoints >= needAmount;

    /// <returns>False if the player has too few skill points; then none are taken.</returns>
    public bool SpendTokens(int amount)
    {
        if (!IsEnoughTokens(amount))
            return false;
        state.SkillPoints -= amount;
        return true;
    }

    /// <summary>Skill points spent on all perks of a castle so far.</summary>
    public int GetWastedPerksInCastle(int castleId) => perks.Sum(perk =>
        config.collections.upgradePrices[(int)perk].castles[castleId - 1].prices
            .Take(state.GetStorageByKey(castleId).GetLevelByType(perk)).Sum(step => step.token));

    public void Save() => saveProvider.Save(SavePriority.Default);

    public SaveData ToSaveData()
    {
        var castles = JSONNode.Array();
        foreach (var (id, storage) in state.Upgrades)
        {
            var castle = JSONNode.Object();
            castle["castle"] = id;
            storage.Write(castle);
            castles.Add(castle);
        }

        var data = JSONNode.Object();
        data["skill_points"] = state.SkillPoints;
        data["upgrades_by_castle"] = castles;
        return new SaveData("upgrades", data);
    }
}
