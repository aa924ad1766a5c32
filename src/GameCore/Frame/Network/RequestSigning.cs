namespace Tarrowind.GameCore.Networking;

/// <summary>The signature that the game server, the referrals and the save exchange ask for.</summary>
public static class RequestSigning
{
    /// <summary>
    /// The fields <c>rand_key</c>, a random key, and <c>key</c>, the digest of that key, the text and the secret.
    /// </summary>
    public static (string Name, JSONNode Value)[] Sign(string text, string secret)
    {
        var randKey = Security.GetRandKey();
        return [("rand_key", randKey), ("key", Security.GetMD5Hash(randKey + text + secret, Security.MD5Format.Lower))];
    }
}
