namespace Tarrowind.GameCore.Features.Save;

/// <summary>The save on this machine. Its files are written in the background.</summary>
/// <param name="keepsDecodedSave">Also writes each save as readable text.</param>
public sealed class LocalSaveService(ISaveCodec codec, SaveValidator validator, DataFolder folder, bool keepsDecodedSave)
{
    private const int Failed = -1;

    private readonly LocalSaveStorage storage = new(folder);

    public Task<Reply<Save>> Save(Save save)
    {
        var encodedSave = codec.EncodeSave(save);
        var text = keepsDecodedSave ? save.AsString : null;
        return Change(() => storage.Save(encodedSave, text), save);
    }

    public Task<Reply<Save>> ClearSaves() => Change(storage.ClearSaves, null);

    /// <summary>Returns the current save; if it is damaged or missing, the last one that was loaded successfully.</summary>
    /// <returns>Null if there is none; the damaged current save if nothing can replace it.</returns>
    public Save? Load()
    {
        storage.KeepsCurrent = true;
        Save? damaged = null;
        foreach (var name in LocalSaveStorage.Names)
        {
            if (storage.ReadState(name) is not { } encodedSave)
                continue;
            var save = codec.DecodeSave(encodedSave);
            if (!validator.Validate(save))
            {
                Logger.Warning(nameof(LocalSaveService), $"{name} is damaged");
                // Damage to the other files isn't reported: they are only there to replace this one.
                if (name == LocalSaveStorage.FileName)
                    damaged = save;
                continue;
            }

            save.IsStandIn = name == LocalSaveStorage.LastValidatedName;
            if (!save.IsStandIn)
            {
                storage.KeepsCurrent = false;
                _ = folder.InBackground(() => storage.KeepValidated(encodedSave));
            }

            return save;
        }

        return damaged;
    }

    /// <summary>Makes the next save keep the current file under another name, as its content is damaged.</summary>
    public void KeepCurrent() => storage.KeepsCurrent = true;

    /// <summary>Overwrites the last validated save, which replaces a damaged current save at the start.</summary>
    public Task BreakBackupSave(EncodedSave rewriteData) => folder.InBackground(() => storage.KeepValidated(rewriteData));

    private async Task<Reply<Save>> Change(Action change, Save? left)
    {
        try
        {
            await folder.InBackground(change);
            return new Reply<Save>(left);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            var message = $"Save failed: {error.Message}";
            Logger.Warning(nameof(LocalSaveService), message);
            return new Failure(Failed, message);
        }
    }
}
