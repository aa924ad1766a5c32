namespace Tarrowind.Clans.Model;

/// <summary>Whether a record from the server is recent enough to use. Times are trusted seconds.</summary>
internal sealed class Freshness(long validSeconds)
{
    private long? loadedAt;

    public void Renew(long now) => loadedAt = now;

    /// <summary>Once found stale, the record stays so until renewed, even if the clock steps back.</summary>
    public bool IsValid(long now)
    {
        if (now - loadedAt > validSeconds)
            loadedAt = null;
        return loadedAt != null;
    }
}
