namespace Tarrowind.LocalServer.Wire;

/// <summary>Ends a command with an error for the client, and rolls back all its changes.</summary>
/// <param name="status">The HTTP status, which replaces the code on routes without a JSON envelope.</param>
internal sealed class RequestException(int code, string message, int status = 400) : Exception(message)
{
    public int Code => code;

    public int Status => status;

    public static RequestException Malformed(string member) => new(ErrorCodes.Malformed, $"Missing or malformed: {member}");
}

/// <summary>The values of "error_code". Clients give the numbers below 100 meanings of their own.</summary>
public static class ErrorCodes
{
    public const int Malformed = 101;
    public const int BadSignature = 102;
    public const int UnknownPlayer = 103;
    public const int UnknownApiKey = 104;
    public const int UnknownCode = 110;
    public const int CodeExpired = 112;
    public const int UnknownSave = 120;
    public const int UnknownInstallation = 121;
    public const int SavesNotShared = 122;
}
