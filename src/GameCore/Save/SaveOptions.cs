namespace Tarrowind.GameCore.Features.Save;

/// <summary>One save request: by default the present state, to every location that is due.</summary>
public sealed record SaveOptions
{
    /// <summary>Saved in place of the present state.</summary>
    public Save? SaveOverride { get; init; }

    /// <summary>The same for a save that came from elsewhere as it is stored.</summary>
    public EncodedSave? EncodedSaveOverride { get; init; }

    /// <summary>Where to save.</summary>
    public SaveLocationFilters LocationFilters { get; init; } = SaveLocationFilters.All;

    /// <summary>Also writes the locations whose timer has not run out.</summary>
    public bool IgnoreSaveTimer { get; init; }

    /// <summary>Deletes the save of this machine instead of writing it.</summary>
    public bool ClearLocalSave { get; init; }

    /// <summary>
    /// After such a request the locations no longer hold the running game. Another save would undo that, so there is none
    /// until the process ends.
    /// </summary>
    internal bool EndsSaving => SaveOverride != null || EncodedSaveOverride != null
        || !LocationFilters.HasFlag(SaveLocationFilters.Local | SaveLocationFilters.Cloud);
}
