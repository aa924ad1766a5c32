namespace Tarrowind.Clans;

// Purchases with crystals. The player pays after the purchase has succeeded. If the server's
// answer is lost, the purchase may be free.
public sealed partial class ClanCore
{
    private bool isPaying;

    /// <summary>
    /// Checks that the player can pay, and takes the price after <paramref name="obtain"/> has succeeded. Refuses a second
    /// purchase during the first: the player may have crystals for only one.
    /// </summary>
    public async Task<Reply<T>> Pay<T>(PDouble price, PlaceOfSpendResources place, Func<Task<Reply<T>>> obtain)
    {
        if (isPaying || !state.IsConnected)
            return Failure.Unknown;
        isPaying = true;
        try
        {
            if ((await state.Game.PrepareForSpendHardCurrency(price)).Failure is { } refusal)
                return refusal;
            var reply = await obtain();
            if (reply.Succeeded)
            {
                state.Game.SpendHardCurrency(price, place);
                Services.Save();
            }

            return reply;
        }
        finally
        {
            isPaying = false;
        }
    }

    /// <summary>Sells something that the game grants without a server.</summary>
    public Task<Reply<Null>> Pay(PDouble price, PlaceOfSpendResources place, Action grant) => Pay(price, place, () =>
    {
        grant();
        return Task.FromResult<Reply<Null>>(Null.Value);
    });
}
