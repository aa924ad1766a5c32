namespace Tarrowind.Clans;

// What costs crystals. The answer to a purchase may never come, so what a server sells leaves a claim in the save until the
// answer, or a look at what the server has, tells what has become of it.
public sealed partial class ClanCore
{
    private bool isPaying;

    private string FoundingClaim => $"founding/{PlayerId}";

    private string ClanEditClaims => $"clan-edit/{PlayerId}/";

    private string ProfileEditClaims => $"profile-edit/{PlayerId}/";

    /// <summary>
    /// Asks the game whether the player can pay, and takes the price only after what it is for has succeeded. There is one
    /// purchase at a time: two could both be approved with crystals for only one.
    /// </summary>
    /// <param name="claim">Stays open in the save when no answer comes.</param>
    public async Task<Reply<Null>> Pay(
        PDouble price, PlaceOfSpendResources place, Func<Task<Reply<Null>>> obtain, string? claim = null)
    {
        if (isPaying || !state.IsConnected)
            return Failure.Unknown;
        isPaying = true;
        try
        {
            var approval = await state.Game.PrepareForSpendHardCurrency(price);
            if (!approval.Succeeded)
                return approval;
            if (claim != null)
                Services.Claims.Begin(claim);
            var reply = await obtain();
            // A look has shown in the meantime that the server has it, and it is paid for.
            if (claim != null && !Services.Claims.IsOpen(claim))
                return Null.Value;
            if (claim != null && reply.Failure is not { IsRefusal: false })
                Services.Claims.End(claim);
            if (reply.Succeeded)
                Spend(price, place);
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

    private void Spend(PDouble price, PlaceOfSpendResources place)
    {
        state.Game.SpendHardCurrency(price, place);
        Services.Save();
    }

    /// <summary>After a look at what the server has: what was bought without an answer is paid for now.</summary>
    private void Settle(string claim, bool isBought, PDouble price, PlaceOfSpendResources place)
    {
        // What is just being bought may only have been too late for that look.
        if ((isBought || !isPaying) && Services.Claims.End(claim) && isBought)
            Spend(price, place);
    }

    private void SettleClan()
    {
        Settle(FoundingClaim, state.Role.IsAdministrator(), Params.createClanCost, PlaceOfSpendResources.CreateClan);
        var settings = state.Clan == null ? "" : new ClanEdit(PlayerId, state.Clan).Digest;
        foreach (var edit in Services.Claims.Open(ClanEditClaims))
            Settle(ClanEditClaims + edit, edit == settings, Params.updateClanCost, PlaceOfSpendResources.UpdateClan);
    }

    /// <summary>Asks the server only when a change of the profile was never answered, and fails if it still is silent.</summary>
    private async Task<Reply<Null>> SettleProfile()
    {
        var edits = Services.Claims.Open(ProfileEditClaims);
        if (edits.Length == 0)
            return Null.Value;
        var reply = await state.ProfileCache.GetCurrentServerPlayerAsync();
        if (reply.Value is not { } known)
            return reply.Failure!.Value;

        var profile = DigestOf(known.Nickname, known.Icon, known.Country);
        // The game went back to the old profile when no answer came.
        if (edits.Contains(profile)
            && (await state.Game.UpdatePlayer(known.Nickname, IconText(known.Icon), known.Country ?? "")).Failure is { } failure)
            return failure;
        foreach (var edit in edits)
            Settle(ProfileEditClaims + edit, edit == profile, Params.updatePlayerCost, PlaceOfSpendResources.UpdatePlayer);
        return Null.Value;
    }

    private static string DigestOf(string nickname, Icon icon, string? country)
    {
        var profile = JSONNode.Array(nickname, icon.ToJson(), ValidateHelper.ValidateCountry(country).ToLowerInvariant());
        return Security.GetMD5Hash(profile.ToString(), Security.MD5Format.Lower);
    }
}
