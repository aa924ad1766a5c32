/*
 * Answers whether tracking is allowed and what the advertising id is, and opens the prompt or the
 * system settings, through one of two providers. AppTrackingService wraps a provider: the status
 * and the id are awaited under a time limit, the prompt without one. The Android provider forwards
 * id requests to its plug-in one at a time, while the editor provider keeps a status in memory
 * that the prompt changes. Results arrive as a Reply, so callers check for failure instead of
 * catching exceptions.
 */
using Tarrowind.Engine.Hosting;
using Tarrowind.GameCore.Adapters.AppTracking;

namespace Tarrowind.GameCore.Features.AppTracking;

/// <summary>The consent flow's access to the platform.</summary>
public abstract class AppTrackingProvider
{
    public abstract Task<Reply<AppTrackingStatus>> GetAppTrackingStatusAsync();

    public abstract Task<Reply<string>> GetAdvertisingIdAsync();

    /// <summary>Shows the system's own prompt.</summary>
    public abstract Task<Reply<AppTrackingStatus>> RequestAppTrackingAuthorizationAsync();

    public abstract void RequestAppTrackingSystemSettings();
}

/// <summary>For systems without a consent prompt, such as desktops: tracking always counts as authorised.</summary>
public sealed class AppTrackingAndroidProvider(ITracking plugIn) : AppTrackingProvider
{
    /// <summary>
    /// The latest id request. It stays here after it ends; what blocks a new one is that it's still
    /// running.
    /// </summary>
    private Task<Reply<string>>? currentRequest;

    public override Task<Reply<AppTrackingStatus>> GetAppTrackingStatusAsync() =>
        Task.FromResult<Reply<AppTrackingStatus>>(AppTrackingStatus.Authorized);

    /// <summary>
    /// While one request runs, a second call fails at once with code -1 and the first caller keeps
    /// waiting. Once it has completed, even with a failure, the next call asks the plug-in again. A
    /// time-out in AppTrackingService can't stop the plug-in's task, as no cancellation token is
    /// passed, so a retry may still meet this failure.
    /// </summary>
    public override Task<Reply<string>> GetAdvertisingIdAsync() => currentRequest is { IsCompleted: false }
        ? Task.FromResult<Reply<string>>(new Failure(-1, "There is active request"))
        : currentRequest = plugIn.AdvertisingId();

    public override Task<Reply<AppTrackingStatus>> RequestAppTrackingAuthorizationAsync() => GetAppTrackingStatusAsync();

    public override void RequestAppTrackingSystemSettings() =>
        Logger.Log(nameof(AppTrackingAndroidProvider), "System settings requested");
}

/// <summary>For trying out the alert without a platform: undecided until asked, then authorised.</summary>
public sealed class AppTrackingEditorProvider : AppTrackingProvider
{
    private const string LogTag = "AppTracking";

    /// <summary>
    /// Starts at the enum's default value and isn't stored, so a new instance is undecided again.
    /// </summary>
    private AppTrackingStatus currentStatus;

    public override Task<Reply<AppTrackingStatus>> GetAppTrackingStatusAsync() =>
        Answer("Requested app tracking status", currentStatus);

    /// <summary>
    /// Both branches give a successful reply, so success alone doesn't show that the player agreed.
    /// With permission, each call makes a different id.
    /// </summary>
    public override Task<Reply<string>> GetAdvertisingIdAsync() => currentStatus.CanRequestAdvertisingId()
        ? Answer("Requested advertising id, generating random in editor", Guid.NewGuid().ToString())
        : Answer("Requested advertising id, not authorized, returning zeroes", Guid.Empty.ToString());

    public override Task<Reply<AppTrackingStatus>> RequestAppTrackingAuthorizationAsync()
    {
        Logger.Log(LogTag, "Requested authorization, allowing in editor");
        // Must come before the call below, which passes on the status as it is at that moment.
        currentStatus = AppTrackingStatus.Authorized;
        return GetAppTrackingStatusAsync();
    }

    public override void RequestAppTrackingSystemSettings() => Logger.Log(LogTag, "Open system settings");

    private static Task<Reply<T>> Answer<T>(string line, T value)
    {
        Logger.Log(LogTag, line);
        return Task.FromResult(new Reply<T>(value));
    }
}

/// <summary>Turns a provider's exceptions and time-outs into failures, as the start-up waits for its answers.</summary>
internal sealed class AppTrackingService(AppTrackingProvider provider, Stage stage)
{
    private const float AnswerSeconds = 3;

    /// <summary>
    /// Hands over the method, not its task, so that the call itself happens inside Within.
    /// </summary>
    public Task<Reply<AppTrackingStatus>> GetAppTrackingStatusAsync() =>
        stage.Within(AnswerSeconds, provider.GetAppTrackingStatusAsync);

    public Task<Reply<string>> GetAdvertisingIdAsync() => stage.Within(AnswerSeconds, provider.GetAdvertisingIdAsync);

    /// <summary>No time-out: the player may take any time to answer.</summary>
    public Task<Reply<AppTrackingStatus>> RequestAppTrackingAuthorizationAsync() =>
        Replies.Caught(provider.RequestAppTrackingAuthorizationAsync);

    public void RequestAppTrackingSystemSettings() => provider.RequestAppTrackingSystemSettings();
}
