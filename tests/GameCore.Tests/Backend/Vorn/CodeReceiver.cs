/*
 * Stands in for a game that is handed bonus codes: ApplyCode either throws or lists the gold, as
 * the test has set it.
 */
using Tarrowind.Vorn.Modules.Codes;

namespace Tarrowind.GameCore.Tests.Backend.Vorn;

/// <summary>A game that pays out the gold of bonus codes.</summary>
internal sealed class CodeReceiver : ICodesAdapter
{
    public List<long> Paid { get; } = [];

    public bool NeedsRestart { get; init; }

    public bool IsBroken { get; set; }

    public bool RequiresRestart(BonusCode code) => NeedsRestart;

    public BonusData ApplyCode(BonusCode code)
    {
        if (IsBroken)
            throw new InvalidOperationException("A fault in the game");
        // An amount of 0 is listed too, and makes the returned data claim other stuff.
        Paid.Add(code.Data["add"]["gold"].AsLong());
        return new BonusData(Paid[^1], HasOtherStuff: Paid[^1] == 0);
    }
}
