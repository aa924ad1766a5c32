using Tarrowind.Vorn;

namespace Tarrowind.GameCore.Backend.Purchases;

/// <summary>Tells what has become of a product. Only a failure has more than the name.</summary>
public delegate void PurchasesGlobalBlock(
    string iapName, FailCode errorCode = FailCode.Common, string? errorMessage = null, string? receipt = null);

/// <summary>Hears of every purchase, also of those that no caller waits for.</summary>
/// <param name="OnSuccess">
/// Grants the product and saves. It answers whether the save has reached the disk: only then is the purchase confirmed.
/// </param>
public sealed record PurchasesGlobalHandler(
    Func<string, Task<bool>> OnSuccess, PurchasesGlobalBlock OnCancel, PurchasesGlobalBlock OnFail);
