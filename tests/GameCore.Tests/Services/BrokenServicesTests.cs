using System.Reflection;
using Tarrowind.GameCore.Features.Analytics;
using Tarrowind.GameCore.Features.AppTracking;
using Status = Tarrowind.GameCore.Adapters.AppTracking.AppTrackingStatus;

namespace Tarrowind.GameCore.Tests.Services;

public class BrokenServicesTests
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_framework_starts_although_all_outside_services_throw_or_are_silent(bool throws)
    {
        var game = new TestServices();
        var platform = game.Platform;
        platform.Ads = Broken.Of<IAds>(throws);
        platform.Tracking = Broken.Of<ITracking>(throws);
        platform.SignIn = Broken.Of<ISignIn>(throws);
        platform.Notifications = Broken.Of<INotifications>(throws);
        // The working listener comes after the broken one, so an event that arrives there proves
        // that the exception before it did not end the delivery.
        game.Config = game.Config with
        {
            Analytics = new() { Analytics = _ => [new BrokenAnalytics(), game.Heard] },
            AppTracking = new() { Provider = _ => new BrokenTracking(throws) },
        };

        game.Start();
        KRGC.Features.Analytics()!.ReportShopOpened();
        var reminders = KRGC.Features.LocalNotifications()!;
        var reminder = reminders.CreateNotification();
        reminder.Id = 1;
        // An hour ahead, so the reminder does not fall due during the one-second pause below.
        reminder.DeliveryTime = platform.Date.GetUtcNow().AddHours(1).LocalDateTime;
        reminders.ScheduleNotification(reminder);
        reminders.Manager.DismissNotification(1);
        reminders.Manager.CancelNotification(1);
        game.Host.Pause(1);

        Assert.Equal(["open_shop"], game.Heard.Events);
        Assert.False(KRGC.Features.Ads()!.IsRewardedAdsAvailable);
    }

    /// <summary>A service whose methods throw or never answer. Only properties and the per-frame Update never throw.</summary>
    public class Broken : DispatchProxy
    {
        private bool throws;

        /// <summary>
        /// The generated proxy implements T and derives from Broken, which is why one object can be
        /// cast to both. T must be an interface.
        /// </summary>
        public static T Of<T>(bool throws) where T : class
        {
            var service = Create<T, Broken>();
            (service as Broken)!.throws = throws;
            return service;
        }

        protected override object? Invoke(MethodInfo? targetMethod, object?[]? args)
        {
            var result = targetMethod!.ReturnType;
            // Property and event accessors have special names and get past this check, as does
            // Update, which would otherwise throw in every frame.
            if (throws && !targetMethod.IsSpecialName && targetMethod.Name != nameof(INotifications.Update))
                throw new InvalidOperationException("Broken");
            // Without a task to return, a primitive gets its default, such as false for a bool,
            // and void or a reference type gets null.
            if (!result.IsAssignableTo(typeof(Task)))
                return result.IsPrimitive ? Activator.CreateInstance(result) : null;
            // The value type of the task is known only at run time, so the completion source is
            // built by reflection. For Task<X> it is a TaskCompletionSource<X> that nobody
            // completes, so whoever awaits its task waits forever.
            var never = Activator.CreateInstance(typeof(TaskCompletionSource<>).MakeGenericType(result.GenericTypeArguments))!;
            return never.GetType().GetProperty(nameof(Task))!.GetValue(never);
        }
    }

    private sealed class BrokenAnalytics : AnalyticsService
    {
        public override string ConfigKey => "";

        public override void Init(JSONNode config) => throw new InvalidOperationException("Broken");

        /// <summary>
        /// Passes on to the other overload, so both throw, whichever one the framework picks.
        /// </summary>
        public override void SendEvent(string name, IReadOnlyDictionary<string, object?> parameters) => SendEvent(name);

        public override void SendEvent(string name) => throw new InvalidOperationException("Broken");
    }

    private sealed class BrokenTracking(bool throws) : AppTrackingProvider
    {
        public override Task<Reply<Status>> GetAppTrackingStatusAsync() => Never<Status>();

        public override Task<Reply<string>> GetAdvertisingIdAsync() => Never<string>();

        public override Task<Reply<Status>> RequestAppTrackingAuthorizationAsync() => Never<Status>();

        public override void RequestAppTrackingSystemSettings() { }

        /// <summary>
        /// The exception leaves the call itself and is not stored in the returned task, so it hits
        /// a caller even before the await.
        /// </summary>
        private Task<Reply<T>> Never<T>() =>
            throws ? throw new InvalidOperationException("Broken") : new TaskCompletionSource<Reply<T>>().Task;
    }
}
