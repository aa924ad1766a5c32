namespace Tarrowind.GameCore.Backend.Purchases;

/// <summary>What the store returns for a completed purchase.</summary>
public class PurchaseAnswer(bool isSandbox)
{
    /// <summary>A test purchase: nobody was charged.</summary>
    public readonly bool isSandbox = isSandbox;
}

/// <param name="responseData">The purchase as JSON text, signed by <paramref name="signature"/>.</param>
public sealed class AndroidPurchaseAnswer(string signature, string responseData, string transactionId, bool isSandbox)
    : PurchaseAnswer(isSandbox)
{
    public readonly string signature = signature, responseData = responseData, transactionId = transactionId;
}
