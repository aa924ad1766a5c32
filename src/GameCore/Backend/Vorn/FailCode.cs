namespace Tarrowind.Vorn;

/// <summary>The client's own failures and, from 100, the backend's. A failure's code may also be an HTTP status.</summary>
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
    UnknownCode = 110,
    CodeUsed = 111,
    CodeExpired = 112,
}

internal static class FailCodeExtensions
{
    public static Failure Because(this FailCode code, string? message) => new((long)code, message);
}
