using Tarrowind.Vorn.General;

namespace Tarrowind.Vorn.Saving;

/// <summary>One entry of the state file.</summary>
/// <param name="Data">JSON text.</param>
internal sealed record Save(string Key, string Data);

internal interface ISavable
{
    Save ToSave();
}

/// <summary>Keeps the client's state file, which belongs to the installation, not to the player's save.</summary>
internal sealed class SaveManager(DataFolder folder)
{
    public const string StateFile = State.FolderName + "/state.dic";

    private readonly List<ISavable> savables = [];
    private IReadOnlyList<Save> saves = [];

    public event Action? OnSaveFailed;

    /// <summary>A missing or unreadable file counts as a new installation.</summary>
    public async Task LoadSaveManager()
    {
        Logger.LogMessage("SaveManager initializing ...");
        Logger.LogMessage("Trying to load state file...");
        try
        {
            if (await folder.InBackground(() => folder.Read(StateFile) is { } file ? StateFileFormat.Read(file) : null) is { } read)
            {
                saves = read;
                Logger.LogMessage("Save State deserialized");
                Logger.LogMessage("State file successfully loaded");
            }
            else
                LogNewState("Can't find state file. New state created");
        }
        catch (Exception error)
        {
            // The decoder throws many kinds of exception for a damaged stream, and none may keep the player out.
            GameCore.Logger.Exception($"SerializationException in Vorn; {error.Message} {error.Source} {error.StackTrace}");
            LogNewState("Can't deserialize state file. New state created");
        }

        Logger.LogMessage("SaveManager initialized.");
    }

    /// <returns>The entry's JSON as it was read; a null node if there is none.</returns>
    public JSONNode GetSave(string key) =>
        saves.FirstOrDefault(save => save.Key == key) is { } found && JSONNode.TryParse(found.Data, out var record)
            ? record
            : JSONNode.Null();

    /// <summary>Entries are written in the order in which their owners were added.</summary>
    public void AddSavable(ISavable savable) => savables.Add(savable);

    /// <summary>Forgets the entries that were read from the file.</summary>
    public void Clean()
    {
        saves = [];
        Logger.LogMessage("Save State cleaned");
    }

    public void SaveState()
    {
        Logger.LogMessage("Trying to save state");
        if (folder.Write(StateFile, StateFileFormat.Write([.. savables.Select(static savable => savable.ToSave())])))
            Logger.LogMessage("State saved");
        else
            OnSaveFailed?.Invoke();
    }

    private static void LogNewState(string reason)
    {
        Logger.LogMessage("Save State initialized");
        Logger.LogMessage(reason);
    }
}
