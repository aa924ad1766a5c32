using Tarrowind.GameCore.Ui.Screens;

/// <summary>Asks the player to rate the game, once they have had time to look around its scene and are in no screen.</summary>
/// <param name="isIdle">Nothing of the scene's own is open.</param>
public sealed class TestAlretRate(Func<bool> isIdle) : Component
{
    private const float Seconds = 20, SecondsBetweenTries = 3;

    private readonly RateFeature rate = KRGC.Features.Rate();
    private readonly ICoreScreensSystem? panels = KRGC.Features.Screens()?.CoreScreensSystem;

    protected override void OnFirstFrame() => Start(Ask());

    private IEnumerable<Wait?> Ask()
    {
        yield return Wait.Seconds(Seconds);
        while (!isIdle() || panels is { HasOpenedPanels: true })
            yield return Wait.Seconds(SecondsBetweenTries);
        rate.TryToOpenRate();
    }
}
