namespace Tarrowind.GameCore.Features.Save;

public sealed record SaveFeatureConfig
{
    /// <summary>Goes into every save file: changing it makes all existing saves unreadable. 1 to 56 bytes.</summary>
    public string Salt { get; init; } = "bulwarth";

    /// <summary>Does not connect at the start when the last run ended without a connection.</summary>
    public bool DoNotReconnectToTheSaveCloud { get; init; }

    /// <summary>How far the player has come in a save, a line each, for the choice between two.</summary>
    public Func<Save, IEnumerable<Phrase>> Describe { get; init; } = static _ => [];

    /// <summary>Base64 by default: unlike the encrypted format it notices damage.</summary>
    public SaveCodecType Type { get; init; } = SaveCodecType.Base64Obsolete;

    /// <summary>For developers: beside each save lies its document as plain JSON.</summary>
    public bool KeepsDecodedSave { get; init; }

    internal bool LooksAlike(Save first, Save second) =>
        Describe(first).ToArray() is { Length: > 0 } progress && progress.SequenceEqual(Describe(second));
}
