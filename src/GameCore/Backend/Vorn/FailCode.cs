namespace Tarrowind.Vorn;

/// <summary>The client's own failures. HTTP statuses and the backend's error codes travel in the same number.</summary>
public enum FailCode : long
{
    Common = -1,
    NotInitializedProperly = 1,
    ApiKeyNotProvided = 2,
    ConfigurationNotProvided = 3,
    NetworkRequest = 4,
    PurchasesModuleNotInitialized = 5,
    PurchaseRestorationInProcess = 6,
    PurchaseRestorationFailed = 7,
    FailedPurchase = 8,
    ProcessingArchive = 10,
    Unzipping = 11,
    EmptyPendingQuery = 12,
    IncorrectPendingCode = 13,
    PurchasePriceUpdateFailed = 15,
}

internal static class FailCodeExtensions
{
    public static Failure Because(this FailCode code, string? message) => new((long)code, message);
}
