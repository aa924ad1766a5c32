namespace Tarrowind.Vorn.Modules.Codes;

/// <summary>What a redeemed code brings. Only the game knows what its members mean.</summary>
public sealed record BonusCode(JSONNode Data);

/// <summary>What the player is told of a bonus.</summary>
/// <param name="Currency">Hard currency.</param>
public readonly record struct BonusData(long Currency, bool HasOtherStuff)
{
    /// <summary>The other things, as far as the game can show them.</summary>
    public IReadOnlyList<BonusGift> Gifts { get => field ?? []; init; }

    /// <summary>Words for things that cannot be shown come only where there is no currency.</summary>
    public static BonusData operator +(BonusData left, BonusData right)
    {
        var currency = left.Currency + right.Currency;
        return new BonusData(currency, currency == 0 && (left.HasOtherStuff || right.HasOtherStuff))
        {
            Gifts = [.. left.Gifts, .. right.Gifts],
        };
    }
}

/// <summary>The game's side of bonus codes.</summary>
public interface ICodesAdapter
{
    /// <summary>The code cannot be applied while the player is in the game.</summary>
    bool RequiresRestart(BonusCode code);

    /// <summary>The backend has used the code up by now: whatever the game does not keep is lost.</summary>
    BonusData ApplyCode(BonusCode code);
}
