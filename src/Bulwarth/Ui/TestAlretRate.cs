/// <summary>Offers the player of its scene to rate the game, once he has looked around there.</summary>
public sealed class TestAlretRate : Component
{
    private const float Seconds = 20;

    protected override void OnFirstFrame() => this.Later(Seconds, static () => KRGC.Features.Rate().TryToOpenRate());
}
