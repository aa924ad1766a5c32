using Tarrowind.GameCore.Services.Notifications;

namespace Tarrowind.GameCore.Services;

/// <summary>Switched off: a desktop has no push service, and without a module that provides tokens the start fails.</summary>
public sealed record RemoteNotificationsFeatureConfig : FeatureConfig
{
    public RemoteNotificationsFeatureConfig() => Enabled = false;

    public IReadOnlyList<RemoteNotificationsModuleConfig> ModuleConfigs { get; init; } = [];
}

/// <summary>The frame for push notifications: it routes each request to the modules that can answer it.</summary>
public sealed class RemoteNotificationsFeature(RemoteNotificationsFeatureConfig config)
    : Feature(FeatureDependencyType.RemoteNotifications, "Remote Notifications Feature"), ICoreSaveable
{
    private readonly List<IRemoteNotificationsModule> modules = [];
    private INotificationTokenProvider? tokenProvider;

    public event Block<string>? OnTokenUpdated;

    public string SaveKey => "rmt_ntfctns";

    /// <summary>Calls back once for each module that needs a permission, so not at all when none does.</summary>
    public void RequestAuthorization(bool isShowSettings, Block? onSuccess, FailBlock? onFail)
    {
        foreach (var module in modules.OfType<IRequiresNotificationPermission>())
            module.RequestPermission(isShowSettings, onSuccess, onFail);
    }

    public void TryRefreshToken() => GetToken(null, null);

    public void GetToken(Block<string>? onSuccess, FailBlock? onFail)
    {
        if (tokenProvider == null)
            onFail.SafeInvoke(-1, "No provider to get token from");
        else
            tokenProvider.GetToken(onSuccess, onFail);
    }

    public void SubscribeToTopic(string topic, Block? onComplete) =>
        WithTopics(module => module.SubscribeAsync(topic, onComplete), "No modules to subscribe to");

    public void UnsubscribeFromTopic(string topic, Block? onComplete) =>
        WithTopics(module => module.UnsubscribeAsync(topic, onComplete), "No modules to unsubscribe from");

    public NotificationData? GetLastReceivedNotificationData() => modules.OfType<INotificationDataProvider>()
        .Select(static module => module.LastReceivedNotificationData).FirstOrDefault(static data => data != null);

    public JSONNode GenerateSaveData()
    {
        var data = JSONNode.Object();
        foreach (var module in modules.OfType<ISaveableModule>())
            data[module.SaveKey] = module.GenerateData();
        return data;
    }

    public void PrepareFromSave(JSONNode saveData)
    {
        foreach (var module in modules.OfType<ISaveableModule>().Where(module => saveData.Has(module.SaveKey)))
            module.UpdateWithData(saveData[module.SaveKey]);
    }

    public void SaveNotFound() { }

    protected override Task<Reply<Null>> Prepare(FeaturesInitOptions initOptions, IFeatureStorage featureStorage) =>
        Task.FromResult(CreateModules());

    private static void Log(string line) => Logger.Log(nameof(RemoteNotificationsFeature), line);

    private Reply<Null> CreateModules()
    {
        // A start that failed comes here again.
        modules.Clear();
        modules.AddRange(config.ModuleConfigs.Select(static entry => entry.ModuleFactory.CreateModule())
            .OfType<IRemoteNotificationsModule>());
        modules.ForEach(static module => module.Initialize());
        if (modules.Count == 0)
            return new Failure(0, "No notification modules initialized");

        var providers = modules.OfType<INotificationTokenProvider>()
            .Where(static module => module.TokenProvisionEnabled).ToList();
        if (providers.Count == 0)
            return new Failure(0, "No token provider initialized");
        if (providers.Count > 1)
            Log("Another enabled token provider initialized, feature will use first");
        tokenProvider = providers[0];
        tokenProvider.OnTokenUpdated += token => OnTokenUpdated.SafeInvoke(token);
        return Null.Value;
    }

    private void WithTopics(Action<INotificationTopicSubscribable> request, string whenNone)
    {
        var able = modules.OfType<INotificationTopicSubscribable>().Where(static module => module.SubscriptionEnabled).ToList();
        able.ForEach(request);
        if (able.Count == 0)
            Log(whenNone);
    }
}

public static class RemoteNotificationsFeatureExtensions
{
    /// <summary>None when it is switched off.</summary>
    public static RemoteNotificationsFeature? RemoteNotifications(this IFeatureStorage storage) =>
        storage.GetFeature<RemoteNotificationsFeature>();
}
