namespace Tarrowind.GameCore.Networking;

/// <summary>Makes a record of a server's answer: <see cref="Convert(JSONNode)"/> is the success callback of a request.</summary>
/// <param name="instance">The record to fill; null to have one made.</param>
public abstract class DataConverter<T>(Block<T>? onConvert, FailBlock? onFail, T? instance)
{
    private T? instance = instance;

    public void Convert(JSONNode data)
    {
        if (Convert(ref instance, data))
            onConvert.SafeInvoke(instance!);
        else
            onFail.SafeInvoke(-1, "Parse server answer error");
    }

    /// <returns>Whether the answer could be read and there is a record now.</returns>
    protected abstract bool Convert(ref T? instance, JSONNode data);
}
