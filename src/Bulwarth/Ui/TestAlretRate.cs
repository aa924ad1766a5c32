/// <summary>Offers the player of its scene to rate the game, once he has looked around there.</summary>
public sealed class TestAlretRate : Component
{
    private const float Seconds = 20;

    private readonly RateFeature rate = KRGC.Features.Rate();

    protected override void OnFirstFrame() => this.Later(Seconds, () => rate.TryToOpenRate());
}
