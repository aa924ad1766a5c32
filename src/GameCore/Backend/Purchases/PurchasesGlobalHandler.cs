using Tarrowind.Vorn;

namespace Tarrowind.GameCore.Backend.Purchases;

/// <summary>Reports a cancelled, failed or pending purchase. Only failures pass more than the product's name.</summary>
public delegate void PurchasesGlobalBlock(
    string iapName, FailCode errorCode = FailCode.Common, string? errorMessage = null, string? receipt = null);

/// <summary>Called for every purchase, even if no caller is waiting for it.</summary>
/// <param name="OnSuccess">
/// Grants the product and saves. Returns whether the save has reached the disk: only then is the purchase confirmed.
/// </param>
public sealed record PurchasesGlobalHandler(
    Func<string, Task<bool>> OnSuccess, PurchasesGlobalBlock OnCancel, PurchasesGlobalBlock OnFail);
