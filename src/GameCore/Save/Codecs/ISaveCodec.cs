namespace Tarrowind.GameCore.Features.Save.Codecs;

/// <summary>Turns the save into the bytes that are stored, and back.</summary>
public interface ISaveCodec
{
    EncodedSave EncodeSave(Save save);

    /// <summary>What is no save at all comes back as one that no validator accepts.</summary>
    Save DecodeSave(EncodedSave encodedSave);
}
