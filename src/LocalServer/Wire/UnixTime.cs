namespace Tarrowind.LocalServer.Wire;

/// <summary>Times on the wire and in the database are Unix seconds; days are UTC days since 1970.</summary>
internal static class UnixTime
{
    public const long Hour = 3600;
    public const long Day = 24 * Hour;

    extension(TimeProvider time)
    {
        public long Now => time.GetUtcNow().ToUnixTimeSeconds();

        public long Today => time.Now / Day;
    }
}
