using Tarrowind.Vorn.Networking;

namespace Tarrowind.Vorn.Modules.GDPR;

/// <summary>The backend's answer when a player agrees to the privacy policy. Other numbers are passed on unchanged.</summary>
public enum GDPRStatus
{
    Success = 1,
    Duplicate = 2,
}

/// <summary>Tells the backend that the player agrees to the privacy policy.</summary>
internal sealed class GDPRModule(NetworkBehaviour network) : Module
{
    public override string Abbreviation => "g";

    public override ModuleState? ModuleState => null;

    public async Task<Reply<GDPRStatus>> ProcessPrivacyPolicySignUp(string? playerId, string? countryCode)
    {
        var reply = await network.RequestPrivacyPolicyAgreement(playerId, countryCode);
        return reply.Select(static data => (GDPRStatus)data["status"].AsInt());
    }
}
