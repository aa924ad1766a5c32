namespace Tarrowind.GameCore.Features.Save.Codecs;

/// <summary>The save's file format.</summary>
public enum SaveCodecType
{
    /// <summary>Not encrypted, but a digest reveals any change.</summary>
    Base64Obsolete = 0,

    /// <summary>Hides the save. Damage goes unnoticed as long as the document can still be read.</summary>
    Blowfish = 1,
}

/// <summary>Creates codecs: by default for this application's own save files.</summary>
public sealed class SaveCodecFactory(SaveCodecType defaultCodecType, string defaultSalt)
{
    public ISaveCodec Create() => Create(defaultCodecType, defaultSalt);

    public ISaveCodec Create(SaveCodecType codecType, string salt) => codecType switch
    {
        SaveCodecType.Base64Obsolete => new Base64SaveCodec(salt),
        SaveCodecType.Blowfish => new BlowFishSaveCodec(salt),
        _ => throw new NotSupportedException($"Dont use type save codec {codecType}"),
    };
}
