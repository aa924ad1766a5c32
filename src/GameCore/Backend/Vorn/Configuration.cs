using Tarrowind.Vorn.Modules.Codes;

namespace Tarrowind.Vorn;

/// <summary>The settings of the backend client. Its keys come from the <see cref="Deployment"/>.</summary>
public sealed record Configuration
{
    /// <summary>The version of the client, not of the game.</summary>
    public string Version { get; init; } = "1.0";

    /// <summary>The backend's base address. Commands are appended after a slash.</summary>
    public string ApiUrl { get; init; } = "/vorn";

    /// <summary>The backend refuses launch checks and bonus codes without it.</summary>
    public string ApiKey { get; init; } = "";

    /// <summary>Part of signatures and file hashes. It is never sent.</summary>
    public string SecretKey { get; init; } = "";

    /// <summary>Part of the checksum of encoded files. Changing it makes every player download them again.</summary>
    public string Salt { get; init; } = "";

    /// <inheritdoc cref="Deployment.KnowsRepeats"/>
    public bool KnowsRepeats { get; init; }

    public bool VerboseLogging { get; init; }

    /// <summary>The scheme of the game's own links, as in <c>bulwarth://gift?code=7</c>.</summary>
    public string UrlScheme { get; init; } = "bulwarth";

    public bool VersionCheckOnResume { get; init; }

    public bool ForceFilesCheck { get; init; } = true;

    /// <summary>The game starts even when the backend cannot be reached.</summary>
    public bool WorkWithoutInternet { get; init; } = true;

    /// <summary>Downloaded files are stored with a checksum, so that an edited one is not used.</summary>
    public bool EncryptionFiles { get; init; } = true;

    /// <summary>The remote file with the purchaser types and the studio's share of prices.</summary>
    public string ConfigName { get; init; } = "vorn_defaults.json";

    public IReadOnlyList<string> EncryptionFilesExtensions { get; init; } = [".json"];

    public BonusCodePatternsConfig PatternsConfig { get; init; } = new();

    /// <summary>Without the keys, which a record would print.</summary>
    public override string ToString() => $"Vorn {Version} at {ApiUrl}";
}
