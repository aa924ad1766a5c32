namespace Tarrowind.GameCore.Features.Save;

public enum SaveStatus
{
    NotFound = 0,
    Corrupted = 1,
    Valid = 2,

    /// <summary>The player chose to start over.</summary>
    Discarded = 3,
}

/// <summary>How the choice between the local save and a copy from elsewhere was made.</summary>
public enum SaveSelectionType
{
    /// <summary>No choice was made.</summary>
    None = 0,
    LocalIsNewer = 1,
    UserSelectedLocal = 2,
    UserSelectedService = 3,
}

public static class SaveSelectionTypeExtensions
{
    extension(SaveSelectionType selection)
    {
        public bool IsUserSelection =>
            selection is SaveSelectionType.UserSelectedLocal or SaveSelectionType.UserSelectedService;
    }
}

/// <param name="Save">Null for a new game; a damaged save if nothing can replace it.</param>
public readonly record struct SaveLoadResult(Save? Save, SaveStatus Status, SaveSelectionType SelectionType);

/// <summary>Decides which save the game starts with: the one on this machine or a copy from elsewhere.</summary>
public sealed class SaveLoader(SaveValidator validator, ISaveQuestions player)
{
    /// <param name="localSave">The save on this machine, if there is one.</param>
    /// <param name="services">The other locations, in the order in which they are asked.</param>
    public async Task<SaveLoadResult> Load(Save? localSave, IEnumerable<ISaveService> services)
    {
        var isLocalValid = validator.Validate(localSave);
        var options = new SaveLoadOptions(isLocalValid ? localSave!.SaveMetaInfo?.PlayerId : null);
        foreach (var service in services.Where(static service => service.Active))
        {
            if (isLocalValid && service is ISupportsResolution resolution)
                return await Follow(await resolution.Resolve(localSave!), localSave!, service, options);
            if (isLocalValid && !service.PreferOverLocal)
                continue;
            var copy = (await service.Load(options)).Value;
            if (!validator.Validate(copy))
                continue;
            return !isLocalValid && service is ISupportsReset && !await player.WantsToRestore()
                ? new SaveLoadResult(null, SaveStatus.Discarded, SaveSelectionType.None)
                : new SaveLoadResult(copy, SaveStatus.Valid, SaveSelectionType.None);
        }

        var status = localSave == null ? SaveStatus.NotFound : isLocalValid ? SaveStatus.Valid : SaveStatus.Corrupted;
        return new SaveLoadResult(localSave, status, SaveSelectionType.None);
    }

    private async Task<SaveLoadResult> Follow(
        SaveSelectionType selection, Save localSave, ISaveService service, SaveLoadOptions options)
    {
        while (selection == SaveSelectionType.UserSelectedService)
        {
            var copy = (await service.Load(options)).Value;
            if (validator.Validate(copy))
                return new SaveLoadResult(copy.InPlaceOf(localSave), SaveStatus.Valid, selection);
            // The service doesn't replace a copy that it couldn't read, so the player can choose again at the next start.
            if (!await player.WantsToTryAgain())
                selection = SaveSelectionType.None;
        }

        return new SaveLoadResult(localSave, SaveStatus.Valid, selection);
    }
}
