using static Tarrowind.GameCore.Features.AppTracking.AppTrackingAlertRequestStatus;

namespace Tarrowind.GameCore.Features.AppTracking;

/// <summary>The outcome of asking for the player's consent, or the reason why they weren't asked.</summary>
public enum AppTrackingAlertRequestStatus
{
    Undefined = 0,
    Disabled = 1,
    NotEnoughOnlineTime = 2,
    NotEnoughOfflineTime = 3,
    NotEnoughSessionTime = 4,
    NotEnoughTimePassedFromPreviousAttempt = 5,
    StatusRequestFailed = 6,
    AuthorizationRequestFailed = 7,
    AppTrackingRestricted = 8,
    AppTrackingDenied = 9,
    AppTrackingDecisionDelayed = 10,
    AppTrackingAuthorized = 11,
    ShownInTestMode = 12,
    StatusRequestFailedAfterSettings = 13,
    AppTrackingAuthorizedAfterSettings = 14,
    AppTrackingDeniedAfterSettings = 15,
    AppTrackingRestrictedAfterSettings = 16,
}

public static class AppTrackingAlertRequestStatusExtensions
{
    /// <summary>If the consent flow is switched off, consent counts as given.</summary>
    public static bool IsTrackingAuthorized(this AppTrackingAlertRequestStatus outcome) =>
        outcome is AppTrackingAuthorized or AppTrackingAuthorizedAfterSettings or Disabled;

    /// <summary>False if it was too early to ask for consent, or if asking failed.</summary>
    public static bool DisabledOrUserDecision(this AppTrackingAlertRequestStatus outcome) =>
        outcome.IsTrackingAuthorized() || outcome is AppTrackingRestricted or AppTrackingDenied or AppTrackingDecisionDelayed
            or ShownInTestMode or AppTrackingDeniedAfterSettings or AppTrackingRestrictedAfterSettings;
}
