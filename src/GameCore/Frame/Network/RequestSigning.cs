namespace Tarrowind.GameCore.Networking;

/// <summary>The signature that the game server, the referrals and the save exchange require.</summary>
public static class RequestSigning
{
    /// <summary>
    /// Returns the fields <c>rand_key</c> (a random key) and <c>key</c> (the MD5 of that key, the text and the secret).
    /// </summary>
    public static (string Name, JSONNode Value)[] Sign(string text, string secret)
    {
        var randKey = Security.GetRandKey();
        return [("rand_key", randKey), ("key", Security.GetMD5Hash(randKey + text + secret, Security.MD5Format.Lower))];
    }
}
