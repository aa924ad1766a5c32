using Tarrowind.GameCore.Ui.Screens;

/// <summary>Asks the player to rate the game, if due. First waits until they have looked around and closed all screens.</summary>
/// <param name="isIdle">Whether none of the scene's own screens is open.</param>
public sealed class TestAlretRate(Func<bool> isIdle) : Component
{
    private const int Seconds = 20;

    /// <summary>A player who has just closed a screen is about to tap the next thing, and would answer by mistake.</summary>
    private const int CalmSeconds = 3;

    private readonly RateFeature rate = KRGC.Features.Rate();
    private readonly ICoreScreensSystem? panels = KRGC.Features.Screens()?.CoreScreensSystem;

    protected override void OnFirstFrame() => Ask().Forget();

    private async Task Ask()
    {
        await WaitFor(Wait.Seconds(Seconds - CalmSeconds));
        for (var calm = 0; calm < CalmSeconds; calm = isIdle() && panels is not { HasOpenedPanels: true } ? calm + 1 : 0)
            await WaitFor(Wait.Seconds(1));
        rate.TryToOpenRate();
    }
}
