namespace Tarrowind.GameCore.Features.Save;

/// <summary>One wish to save: by default the present state, in every location whose turn it is.</summary>
public sealed record SaveOptions
{
    /// <summary>Saved in place of the present state.</summary>
    public Save? SaveOverride { get; init; }

    /// <summary>The same for a save that came from elsewhere as it is stored.</summary>
    public EncodedSave? EncodedSaveOverride { get; init; }

    /// <summary>Where to save.</summary>
    public SaveLocationFilters LocationFilters { get; init; } = SaveLocationFilters.All;

    /// <summary>Also writes the copies whose turn it is not.</summary>
    public bool IgnoreSaveTimer { get; init; }

    /// <summary>Deletes the save of this machine instead of writing it.</summary>
    public bool ClearLocalSave { get; init; }

    /// <summary>
    /// After this the locations hold something else than the player's state. Saving that again would undo it, so the process has
    /// to end without.
    /// </summary>
    internal bool EndsSaving => SaveOverride != null || EncodedSaveOverride != null
        || !LocationFilters.HasFlag(SaveLocationFilters.Local | SaveLocationFilters.Cloud);
}
