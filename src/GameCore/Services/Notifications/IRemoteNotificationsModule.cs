namespace Tarrowind.GameCore.Services.Notifications;

/// <summary>
/// Connects one push service. Also implements an interface for each thing that the service supports, such as
/// <see cref="INotificationTokenProvider"/>.
/// </summary>
public interface IRemoteNotificationsModule
{
    void Initialize();
}

public interface IRemoteNotificationsModuleFactory
{
    /// <returns>Null where the service isn't available.</returns>
    IRemoteNotificationsModule? CreateModule();
}

public record RemoteNotificationsModuleConfig(IRemoteNotificationsModuleFactory ModuleFactory);

public sealed record PushServiceModuleConfig(
    IRemoteNotificationsModuleFactory ModuleFactory, bool EnableTokenProvision, bool LogTokenOnReceive)
    : RemoteNotificationsModuleConfig(ModuleFactory);

/// <summary>Provides the token by which a server reaches this device.</summary>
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
