using Tarrowind.GameCore;
using Tarrowind.Vorn.Modules;

namespace Tarrowind.Vorn.General;

/// <summary>What the client tells the backend about the game and the machine, and the backend's latest answers.</summary>
internal sealed class State(Configuration configuration, PlatformServices platform)
{
    public const int CurrentSdkVersion = 1;
    public const string AppName = "Bulwarth", AppId = "com.tarrowind.bulwarth", DeviceOS = CommonKeys.osName;

    /// <summary>The client's folder within the player's data folder.</summary>
    public const string FolderName = "vorn";

    public static string AppVersion => Utils.AppVersion.Name;

    public Configuration Configuration => configuration;

    public string StorageDirectory { get; } = Path.Combine(platform.Folder.Path, FolderName);

    public string DeviceId { get; } = platform.Device.Id;

    public string DeviceModel { get; } = platform.Device.Model;

    public string DeviceOSVersion { get; } = platform.Device.SystemRelease;

    /// <summary>The machine's country in lower case; empty when it has none.</summary>
    public string CurrentLocale { get; } = platform.Device.Country.ToLowerInvariant();

    /// <summary>The query of the link that opened the game, if any.</summary>
    public string? PendingQuery => platform.Device.LaunchQuery;

    /// <summary>There was no stored state, and the backend hasn't been notified yet.</summary>
    public bool FirstLaunch { get; set; } = true;

    /// <summary>No version check has succeeded yet on this installation.</summary>
    public bool FirstSave { get; set; } = true;

    /// <summary>Whether a launch check has failed. Later successes don't clear it.</summary>
    public bool NoInternetConection { get; set; }

    public int SDKVersion { get; set; } = CurrentSdkVersion;

    public IReadOnlyList<Module> Modules { get; set; } = [];

    public string ActiveModulesString => string.Concat(
        Modules.Where(static module => module.ModuleState is { IsActive: true }).Select(static module => module.Abbreviation));

    public bool NeedForceUpdate { get; private set; }

    public bool RatingEnabled { get; private set; }

    public bool IsProduction { get; private set; }

    public bool UseLocalFiles { get; private set; }

    public long DayXTimestamp { get; private set; }

    /// <summary>Every reply sets all flags: those it doesn't name are cleared.</summary>
    public void ProcessAdditionalInfo(JSONNode info)
    {
        Logger.LogMessage("Processing additional info.");
        NeedForceUpdate = info["need_forced_update"].AsBool();
        RatingEnabled = info["show_rating"].AsBool();
        DayXTimestamp = info["time_rating_reset"].AsLong();
        IsProduction = info["is_prod"].AsBool();
        UseLocalFiles = info["use_local_files"].AsBool();
    }

    public JSONNode EncodeData() => JSONNode.Of(
        ("model", DeviceModel), ("system", DeviceOS), ("version", SDKVersion), ("not_first_save", !FirstSave));

    public void DecodeData(JSONNode data)
    {
        if (!data.IsAbsent())
        {
            SDKVersion = data["version"].AsInt();
            FirstSave = !data["not_first_save"].AsBool();
            FirstLaunch = false;
        }
    }
}
