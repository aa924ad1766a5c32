namespace Tarrowind.GameCore.Features.Save.Codecs;

/// <summary>Turns the save into the bytes that are stored, and back.</summary>
public interface ISaveCodec
{
    EncodedSave EncodeSave(Save save);

    /// <summary>For invalid bytes, returns a save that fails validation.</summary>
    Save DecodeSave(EncodedSave encodedSave);
}
