namespace Tarrowind.GameCore.Networking;

/// <summary>The signature that the game server, the referrals and the save exchange ask for.</summary>
public static class RequestSigning
{
    /// <summary>Adds <c>rand_key</c> and <c>key</c>, the digest of the random key, the signed text and the secret.</summary>
    /// <returns>The random key.</returns>
    public static string Sign<T>(this NetworkRequest<T> request, string signedText, string secret)
    {
        var randKey = Security.GetRandKey();
        request.AddRequestValue("rand_key", randKey);
        request.AddRequestValue("key", Security.GetMD5Hash(randKey + signedText + secret, Security.MD5Format.Lower));
        return randKey;
    }
}
