namespace Tarrowind.GameCore.Features.Save;

public sealed record SaveFeatureConfig
{
    /// <summary>Goes into every save file, so another one makes all saves worthless that players have. 1 to 56 bytes.</summary>
    public string Salt { get; init; } = "bulwarth";

    /// <summary>Who was without a cloud in the last run is not connected to it at the start.</summary>
    public bool DoNotReconnectToTheSaveCloud { get; init; }

    /// <summary>Players lose more by damage that goes unnoticed than by a save that they can read.</summary>
    public SaveCodecType Type { get; init; } = SaveCodecType.Base64Obsolete;
}
