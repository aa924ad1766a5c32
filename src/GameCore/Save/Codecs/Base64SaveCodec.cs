using System.Security.Cryptography;
using System.Text;

namespace Tarrowind.GameCore.Features.Save.Codecs;

/// <summary>The text in Base64 behind a digest of it: a file that was damaged or changed by hand is not accepted.</summary>
public sealed class Base64SaveCodec(string configurableSalt) : SaveCodec
{
    /// <summary>Goes into every digest. Changing it makes all existing saves unreadable.</summary>
    private const string Salt = "q7#Vw2!mZr9@Lk4$Tb8%Xn5&Hc3*Pd6?";

    private const int DigestLength = 32, MinLength = 40;

    protected override byte[] EncodeState(string state)
    {
        var content = Convert.ToBase64String(Encoding.UTF8.GetBytes(state));
        return Encoding.ASCII.GetBytes(DigestOf(content) + content);
    }

    protected override string DecodeState(byte[] data)
    {
        var text = Encoding.UTF8.GetString(data);
        if (text.Length < MinLength)
            return "";
        var content = text[DigestLength..];
        return DigestOf(content) == text[..DigestLength] ? Encoding.UTF8.GetString(Convert.FromBase64String(content)) : "";
    }

    private string DigestOf(string content) =>
        Convert.ToHexString(MD5.HashData(Encoding.UTF8.GetBytes(content + Salt + configurableSalt)));
}
