namespace Tarrowind.Vorn.Modules.Codes;

/// <summary>What a redeemed code grants. Only the game knows what its fields mean.</summary>
public sealed record BonusCode(JSONNode Data);

/// <summary>The contents of a bonus, as shown to the player.</summary>
/// <param name="Currency">Hard currency.</param>
public readonly record struct BonusData(long Currency, bool HasOtherStuff)
{
    /// <summary>Bonuses other than currency, as far as the game can show them.</summary>
    public IReadOnlyList<BonusGift> Gifts { get => field ?? []; init; }

    /// <summary>Adds up two bonuses. If the sum has currency, its <see cref="HasOtherStuff"/> is false.</summary>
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
    /// <summary>Whether the code waits until the player restarts the game, or returns to it from a pause.</summary>
    bool RequiresRestart(BonusCode code);

    /// <summary>Grants the code's bonus. The game must save it, as each code is granted only once.</summary>
    BonusData ApplyCode(BonusCode code);
}
