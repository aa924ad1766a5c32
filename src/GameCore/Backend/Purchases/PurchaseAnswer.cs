namespace Tarrowind.GameCore.Backend.Purchases;

/// <summary>What the store says of a completed purchase.</summary>
public class PurchaseAnswer(bool isSandbox)
{
    /// <summary>Nobody was charged.</summary>
    public readonly bool isSandbox = isSandbox;
}

/// <param name="responseData">The purchase as JSON text, which the signature is for.</param>
public sealed class AndroidPurchaseAnswer(string signature, string responseData, string transactionId, bool isSandbox)
    : PurchaseAnswer(isSandbox)
{
    public readonly string signature = signature, responseData = responseData, transactionId = transactionId;
}
