namespace Tarrowind.GameCore.Features.Save;

public sealed record SaveFeatureConfig
{
    /// <summary>Secures the save files: changing it makes all existing saves unreadable. 1 to 56 bytes.</summary>
    public string Salt { get; init; } = "bulwarth";

    /// <summary>Doesn't connect at the start if the last run ended without a connection.</summary>
    public bool DoNotReconnectToTheSaveCloud { get; init; }

    /// <summary>Describes the progress in a save, line by line, for the player to choose between two saves.</summary>
    public Func<Save, IEnumerable<Phrase>> Describe { get; init; } = static _ => [];

    /// <summary>Base64 by default: unlike the encrypted format, it notices any damage.</summary>
    public SaveCodecType Type { get; init; } = SaveCodecType.Base64Obsolete;

    /// <summary>For developers: also writes each save as plain JSON.</summary>
    public bool KeepsDecodedSave { get; init; }

    internal bool LooksAlike(Save first, Save second) =>
        Describe(first).ToArray() is { Length: > 0 } progress && progress.SequenceEqual(Describe(second));
}
