using Tarrowind.Clans.Networking;
using Tarrowind.GameCore.Features.Save;
using Tarrowind.Referals;

namespace Tarrowind.Clans;

/// <summary>Everything that the clans need from outside, except the game itself.</summary>
public sealed record ClanServices
{
    /// <summary>Trusted Unix time in seconds, in step with the servers.</summary>
    public required Func<long> Now { get; init; }

    public required FrameClock Frames { get; init; }

    public required ClanSender Send { get; init; }

    /// <summary>Provides the players' profiles and rankings.</summary>
    public required GameServer.ServerConnection GameServer { get; init; }

    /// <summary>Saves the whole game immediately.</summary>
    public required Action Save { get; init; }

    /// <summary>Tracks rewards that a server grants only once.</summary>
    public required Claims Claims { get; init; }

    /// <summary>Translates a phrase into the player's language.</summary>
    public required Func<Phrase, string> Say { get; init; }

    /// <summary>Whether it's worth retrying what couldn't be sent.</summary>
    public Func<bool> IsOnline { get; init; } = static () => true;

    public IClansWindow? Window { get; init; }

    /// <summary>Called only when needed: referrals may start later than the clans, or be missing.</summary>
    public Func<IReferralsModule?> Referrals { get; init; } = static () => null;
}
