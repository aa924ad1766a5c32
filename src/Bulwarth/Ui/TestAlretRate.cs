/// <summary>Asks the player to rate the game, once they have had time to look around its scene.</summary>
public sealed class TestAlretRate : Component
{
    private const float Seconds = 20;

    private readonly RateFeature rate = KRGC.Features.Rate();

    protected override void OnFirstFrame() => this.Later(Seconds, () => rate.TryToOpenRate());
}
