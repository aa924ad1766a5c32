namespace Tarrowind.GameCore.Features.Save;

/// <summary>The save on this machine. Its files are written while the game goes on.</summary>
/// <param name="keepsDecodedSave">Leaves each save as text that people can read, too.</param>
public sealed class LocalSaveService(ISaveCodec codec, SaveValidator validator, DataFolder folder, bool keepsDecodedSave)
{
    private const int Failed = -1;

    private readonly LocalSaveStorage storage = new(folder);

    public Task<Reply<Save>> Save(Save save)
    {
        var (encodedSave, text) = (codec.EncodeSave(save), keepsDecodedSave ? save.AsString : null);
        return Change(() => storage.Save(encodedSave, text), save);
    }

    public Task<Reply<Save>> ClearSaves() => Change(storage.ClearSaves, null);

    /// <summary>When the current save is damaged or gone, this is the last one with which the game has started well.</summary>
    /// <returns>Null when there is none. The damaged current one when nothing can stand in for it.</returns>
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
                // A first save that was only half written is no lost game.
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

    /// <summary>The current file is damaged after all, although it could be read: the next save is written beside it.</summary>
    public void KeepCurrent() => storage.KeepsCurrent = true;

    /// <summary>Overwrites the copy that stands in for a damaged save, after all that is still to be written.</summary>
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
