namespace Tarrowind.Clans;

// What costs crystals. Its price is taken when an answer tells that it worked, or the look at the player's standing that follows
// a failure. What the player never hears of is free.
public sealed partial class ClanCore
{
    private bool isPaying;

    /// <summary>
    /// Asks the game whether the player can pay, and takes the price only after what it is for has succeeded. There is one
    /// purchase at a time: two could both be approved with crystals for only one.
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

    /// <summary>The same for what needs no server.</summary>
    public Task<Reply<Null>> Pay(PDouble price, PlaceOfSpendResources place, Action grant) => Pay(price, place, () =>
    {
        grant();
        return Task.FromResult<Reply<Null>>(Null.Value);
    });
}
