namespace Tarrowind.GameCore.Features.Save;

/// <summary>Options for one save. By default, the current state goes to every location that is due.</summary>
public sealed record SaveOptions
{
    /// <summary>Saved instead of the current state.</summary>
    public Save? SaveOverride { get; init; }

    /// <summary>Like <see cref="SaveOverride"/>, but for a save in its stored form.</summary>
    public EncodedSave? EncodedSaveOverride { get; init; }

    /// <summary>Where to save.</summary>
    public SaveLocationFilters LocationFilters { get; init; } = SaveLocationFilters.All;

    /// <summary>Also writes to locations whose timer hasn't run out.</summary>
    public bool IgnoreSaveTimer { get; init; }

    /// <summary>Deletes the save on this machine instead of writing it.</summary>
    public bool ClearLocalSave { get; init; }

    /// <summary>
    /// Whether this is the last save until the program ends. True if it stores another game than the running one, or leaves out
    /// this machine or the cloud: a later save would undo that.
    /// </summary>
    internal bool EndsSaving => SaveOverride != null || EncodedSaveOverride != null
        || !LocationFilters.HasFlag(SaveLocationFilters.Local | SaveLocationFilters.Cloud);
}
