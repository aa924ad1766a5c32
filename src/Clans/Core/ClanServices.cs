using Tarrowind.Clans.Networking;
using Tarrowind.GameCore.Features.Save;
using Tarrowind.Referals;

namespace Tarrowind.Clans;

/// <summary>All that the clans need of the world around them, apart from the game.</summary>
public sealed record ClanServices
{
    /// <summary>Trusted Unix time in seconds, as the servers' clocks show it.</summary>
    public required Func<long> Now { get; init; }

    public required FrameClock Frames { get; init; }

    public required ClanSender Send { get; init; }

    /// <summary>Has the profiles and the tops of players.</summary>
    public required GameServer.ServerConnection GameServer { get; init; }

    /// <summary>Saves the whole game at once.</summary>
    public required Action Save { get; init; }

    /// <summary>What the player has asked the servers for.</summary>
    public required Claims Claims { get; init; }

    /// <summary>Puts a phrase into the player's language.</summary>
    public required Func<Phrase, string> Say { get; init; }

    /// <summary>Whether it is worth repeating what could not be sent.</summary>
    public Func<bool> IsOnline { get; init; } = static () => true;

    public IClansWindow? Window { get; init; }

    /// <summary>Asked when it is needed: it may start later than the clans, or not be there at all.</summary>
    public Func<IReferralsModule?> Referrals { get; init; } = static () => null;
}
