namespace Tarrowind.GameCore.Features.Save.Codecs;

/// <summary>The base of all codecs, which store the save's JSON text.</summary>
public abstract class SaveCodec : ISaveCodec
{
    public EncodedSave EncodeSave(Save save) => new(EncodeState(save.AsString));

    public Save DecodeSave(EncodedSave encodedSave) => new(DecodeState(encodedSave.EncodedData));

    protected abstract byte[] EncodeState(string state);

    protected abstract string DecodeState(byte[] data);
}
