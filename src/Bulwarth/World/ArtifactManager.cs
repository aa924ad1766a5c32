namespace Tarrowind.Bulwarth.World.Artifact;

/// <summary>One of the commandant's equipment slots, and the artifact in it.</summary>
public sealed class SlotData(ArtifactSlotType type)
{
    public ArtifactSlotType TypeOfSlot { get; } = type;

    /// <summary>0 if the slot is empty.</summary>
    public int ArtifactId { get; set; }

    /// <summary>Artifacts received for this slot since the player last opened it.</summary>
    public int NewArtifactsCount { get; set; }
}

public sealed class ArtifactState
{
    public List<SlotData> ArtifactSlots { get; } = [.. Enum.GetValues<ArtifactSlotType>().Select(type => new SlotData(type))];

    /// <summary>Everything that the player owns, worn or not. An id may occur several times.</summary>
    public List<int> AvailableArtifacts { get; } = [];
}

/// <summary>The artifacts that the player owns, those that are worn, and the sum of their effects.</summary>
public sealed class ArtifactManager(ArtifactState state, GameConfiguration config, ISaveProvider saveProvider) : ISaveable
{
    private readonly Dictionary<StatType, float> statsByType = [];

    public ArtifactState State => state;

    /// <summary>Artifacts received since the player last opened their slots.</summary>
    public int NewArtifactsCount
    {
        get
        {
            var count = 0;
            foreach (var slot in state.ArtifactSlots)
                count += slot.NewArtifactsCount;
            return count;
        }
    }

    public void Initialize()
    {
        saveProvider.AddSaveable(this);
        var data = saveProvider.GetSaveDataByKey("artifacts")?.Data ?? JSONNode.Object();
        state.AvailableArtifacts.AddRange(data["available_artifacts"].Select(id => id.AsInt()));
        foreach (var saved in data["slot_artifacts"])
        {
            if (state.ArtifactSlots.Find(slot => slot.TypeOfSlot == (ArtifactSlotType)saved["id"].AsInt()) is not { } slot)
                continue;
            slot.NewArtifactsCount = saved["new_artifacts"].AsInt();
            if (config.collections.artifacts.GetById(saved["artifact"].AsInt()) is { } artifact)
                InstallArtifact(artifact);
        }
    }

    public SlotData GetSlotByType(ArtifactSlotType type) => state.ArtifactSlots.Find(slot => slot.TypeOfSlot == type)!;

    public ArtifactBase? WornIn(ArtifactSlotType slot) => config.collections.artifacts.GetById(GetSlotByType(slot).ArtifactId);

    /// <summary>The player's artifacts for this slot, each once, in the order they were first received.</summary>
    public IEnumerable<ArtifactBase> OwnedFor(ArtifactSlotType slot) => state.AvailableArtifacts.Distinct()
        .Select(config.collections.artifacts.GetById).OfType<ArtifactBase>().Where(artifact => artifact.slotType == slot);

    /// <summary>How many of this artifact the player has. A second one is of no use.</summary>
    public int OwnedCount(int artifact) => state.AvailableArtifacts.Count(id => id == artifact);

    /// <summary>The total bonus from worn artifacts; 0 if there is none.</summary>
    public float GetValueForStat(StatType type) => statsByType.GetValueOrDefault(type);

    public void AddArtifact(ArtifactBase artifact)
    {
        GetSlotByType(artifact.slotType).NewArtifactsCount++;
        state.AvailableArtifacts.Add(artifact.Id);
    }

    /// <summary>Puts the artifact into its slot, replacing the one there.</summary>
    public void InstallArtifact(ArtifactBase artifact)
    {
        GetSlotByType(artifact.slotType).ArtifactId = artifact.Id;
        SumUp();
    }

    public void RemoveArtifact(ArtifactBase artifact)
    {
        GetSlotByType(artifact.slotType).ArtifactId = 0;
        SumUp();
    }

    /// <summary>Adds the artifacts of a bonus code.</summary>
    public void AddBasicParameters(JSONNode data)
    {
        foreach (var entry in data["artifacts"])
            if (config.collections.artifacts.GetById(entry["id"].AsInt()) is { } artifact)
                AddArtifact(artifact);
    }

    public void Save() => saveProvider.Save(SavePriority.Default);

    public SaveData ToSaveData()
    {
        var slots = JSONNode.Array();
        foreach (var slot in state.ArtifactSlots)
        {
            var entry = JSONNode.Object();
            entry["id"] = (int)slot.TypeOfSlot;
            entry["artifact"] = slot.ArtifactId;
            entry["new_artifacts"] = slot.NewArtifactsCount;
            slots.Add(entry);
        }

        var data = JSONNode.Object();
        data["available_artifacts"] = JSONNode.Array(state.AvailableArtifacts.Select(id => (JSONNode)id));
        data["slot_artifacts"] = slots;
        return new SaveData("artifacts", data);
    }

    /// <summary>Recalculates all bonuses from zero: adding and subtracting single ones would leave rounding errors.</summary>
    private void SumUp()
    {
        statsByType.Clear();
        foreach (var slot in state.ArtifactSlots)
            foreach (var id in config.collections.artifacts.GetById(slot.ArtifactId)?.stats ?? [])
                if (config.collections.artifactStats.GetById(id) is { } stat)
                    statsByType[stat.statType] = GetValueForStat(stat.statType) + stat.power;
    }
}
