namespace Tarrowind.GameCore.Services.Notifications;

/// <summary>Connects one push service. It implements those of the interfaces below that the service has a use for.</summary>
public interface IRemoteNotificationsModule
{
    void Initialize();
}

public interface IRemoteNotificationsModuleFactory
{
    /// <returns>Null where the service is not to be had.</returns>
    IRemoteNotificationsModule? CreateModule();
}

public record RemoteNotificationsModuleConfig(IRemoteNotificationsModuleFactory ModuleFactory);

public sealed record PushServiceModuleConfig(
    IRemoteNotificationsModuleFactory ModuleFactory, bool EnableTokenProvision, bool LogTokenOnReceive)
    : RemoteNotificationsModuleConfig(ModuleFactory);

/// <summary>Knows the token by which a server reaches this device.</summary>
public interface INotificationTokenProvider
{
    event Action<string>? OnTokenUpdated;

    bool TokenProvisionEnabled { get; }

    Task<Reply<string>> GetToken();
}

public interface INotificationTopicSubscribable
{
    bool SubscriptionEnabled { get; }

    Task SubscribeAsync(string topic);

    Task UnsubscribeAsync(string topic);
}

public interface IRequiresNotificationPermission
{
    bool HasPermission { get; }

    Task<Reply<Null>> RequestPermission(bool openSettings);
}

public interface INotificationDataProvider
{
    NotificationData? LastReceivedNotificationData { get; }
}

public interface ISaveableModule
{
    string SaveKey { get; }

    JSONNode GenerateData();

    void UpdateWithData(JSONNode node);
}
