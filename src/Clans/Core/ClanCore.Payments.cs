namespace Tarrowind.Clans;

// Purchases with crystals. They are charged once the answer, or the state reloaded after a failure, shows that they worked.
// If the player never learns that one worked, it's free.
public sealed partial class ClanCore
{
    private bool isPaying;

    /// <summary>
    /// Checks that the player can pay, and takes the price only once <paramref name="obtain"/> has succeeded. Allows one purchase
    /// at a time: two could both be approved with crystals for only one.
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
