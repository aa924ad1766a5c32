using System.Text;

namespace Tarrowind.GameCore.Features.Save.Codecs;

/// <summary>A digest, then the text in Base64: a damaged or hand-edited file is rejected.</summary>
public sealed class Base64SaveCodec(string configurableSalt) : SaveCodec
{
    /// <summary>Goes into every digest. Changing it makes all existing saves unreadable.</summary>
    private const string Salt = "q7#Vw2!mZr9@Lk4$Tb8%Xn5&Hc3*Pd6?";

    private const int DigestLength = 32, MinLength = 40;

    protected override byte[] EncodeState(string state)
    {
        var content = Security.ToBase64(state);
        return Encoding.ASCII.GetBytes(DigestOf(content) + content);
    }

    protected override string DecodeState(byte[] data)
    {
        var text = Encoding.UTF8.GetString(data);
        if (text.Length < MinLength)
            return "";
        var content = text[DigestLength..];
        return DigestOf(content) == text[..DigestLength] ? Security.FromBase64(content) : "";
    }

    private string DigestOf(string content) =>
        Security.GetMD5Hash(content + Salt + configurableSalt, Security.MD5Format.Upper);
}
