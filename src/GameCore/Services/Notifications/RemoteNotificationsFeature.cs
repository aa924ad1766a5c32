/*
 * Builds the configured push modules at the start and finds out what each supports by testing
 * which interfaces it implements. Permission, topic, data and save requests go to the modules with
 * the matching interface, while token requests go to one chosen provider. Everything depends on
 * Prepare having filled the module list; before that, requests find no module and GetToken returns
 * a failure.
 */
using Tarrowind.GameCore.Services.Notifications;

namespace Tarrowind.GameCore.Services;

/// <summary>Off by default: a desktop has no push service, and the start fails without a module that provides tokens.</summary>
public sealed record RemoteNotificationsFeatureConfig : FeatureConfig
{
    /// <summary>
    /// An object initializer runs after this constructor, so a configuration can still set Enabled
    /// to true.
    /// </summary>
    public RemoteNotificationsFeatureConfig() => Enabled = false;

    public IReadOnlyList<RemoteNotificationsModuleConfig> ModuleConfigs { get; init; } = [];
}

/// <summary>Push notifications: passes each request to the modules that support it.</summary>
public sealed class RemoteNotificationsFeature(RemoteNotificationsFeatureConfig config)
    : Feature(FeatureDependencyType.RemoteNotifications, "Remote Notifications Feature"), ICoreSaveable
{
    /// <summary>
    /// Kept in the order of the configuration, which decides whose token and whose notification
    /// data come first.
    /// </summary>
    private readonly List<IRemoteNotificationsModule> modules = [];
    private INotificationTokenProvider? tokenProvider;

    public event Action<string>? OnTokenUpdated;

    public string SaveKey => "rmt_ntfctns";

    /// <summary>Requests permission for each module that needs it. Succeeds if at least one is granted.</summary>
    public async Task<Reply<Null>> RequestAuthorization(bool isShowSettings)
    {
        // Remains the answer if no module needs permission, so the call then reports failure.
        Reply<Null> reply = Failure.Unknown;
        foreach (var module in modules.OfType<IRequiresNotificationPermission>())
        {
            var answer = await module.RequestPermission(isShowSettings);
            // Asks every module, one at a time, even after a success. The first success is kept:
            // refused, granted, refused gives granted. If all refuse, the last refusal is
            // returned.
            reply = reply.Succeeded ? reply : answer;
        }

        return reply;
    }

    public void TryRefreshToken() => GetToken().Forget();

    public async Task<Reply<string>> GetToken() =>
        tokenProvider != null ? await tokenProvider.GetToken() : new Failure(-1, "No provider to get token from");

    public Task SubscribeToTopic(string topic) =>
        WithTopics(module => module.SubscribeAsync(topic), "No modules to subscribe to");

    public Task UnsubscribeFromTopic(string topic) =>
        WithTopics(module => module.UnsubscribeAsync(topic), "No modules to unsubscribe from");

    public NotificationData? GetLastReceivedNotificationData() => modules.OfType<INotificationDataProvider>()
        .Select(static module => module.LastReceivedNotificationData).FirstOrDefault(static data => data != null);

    public JSONNode GenerateSaveData()
    {
        var data = JSONNode.Object();
        // Each module writes under its own key, so the keys must differ or one module's data would
        // overwrite another's.
        foreach (var module in modules.OfType<ISaveableModule>())
            data[module.SaveKey] = module.GenerateData();
        return data;
    }

    public void PrepareFromSave(JSONNode saveData)
    {
        // A module without an entry in the save, such as one added since it was written, is left
        // as it is.
        foreach (var module in modules.OfType<ISaveableModule>().Where(module => saveData.Has(module.SaveKey)))
            module.UpdateWithData(saveData[module.SaveKey]);
    }

    protected override Task<Reply<Null>> Prepare(FeaturesInitOptions initOptions, IFeatureStorage featureStorage) =>
        Task.FromResult(CreateModules());

    private static void Log(string line) => Logger.Log(nameof(RemoteNotificationsFeature), line);

    private Reply<Null> CreateModules()
    {
        // A failed start may be retried.
        modules.Clear();
        // CreateModule returns null where a service isn't available, and OfType filters those out.
        // All modules are created before the first is initialized.
        modules.AddRange(config.ModuleConfigs.Select(static entry => entry.ModuleFactory.CreateModule())
            .OfType<IRemoteNotificationsModule>());
        modules.ForEach(static module => module.Initialize());
        if (modules.Count == 0)
            return new Failure(0, "No notification modules initialized");

        var providers = modules.OfType<INotificationTokenProvider>()
            .Where(static module => module.TokenProvisionEnabled).ToList();
        // The start fails here although the modules are initialized. They stay in the list, so
        // topic and permission requests still reach them.
        if (providers.Count == 0)
            return new Failure(0, "No token provider initialized");
        if (providers.Count > 1)
            Log("Another enabled token provider initialized, feature will use first");
        tokenProvider = providers[0];
        // Reads the event when a token arrives, so those who subscribe after the start are told as
        // well.
        tokenProvider.OnTokenUpdated += token => OnTokenUpdated?.Invoke(token);
        return Null.Value;
    }

    private Task WithTopics(Func<INotificationTopicSubscribable, Task> request, string whenNone)
    {
        var able = modules.OfType<INotificationTopicSubscribable>().Where(static module => module.SubscriptionEnabled).ToList();
        if (able.Count == 0)
            Log(whenNone);
        // Starts the request on all able modules and completes when all have finished, failing if
        // any failed. With none able, it completes at once, so the log line is the only sign.
        return Task.WhenAll(able.Select(request));
    }
}

public static class RemoteNotificationsFeatureExtensions
{
    /// <summary>Null when the feature is switched off.</summary>
    public static RemoteNotificationsFeature? RemoteNotifications(this IFeatureStorage storage) =>
        storage.GetFeature<RemoteNotificationsFeature>();
}
