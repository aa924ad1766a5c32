namespace Tarrowind.GameCore.Features.Save.Codecs;

/// <summary>A save as it is stored.</summary>
public sealed record EncodedSave(byte[] EncodedData);
