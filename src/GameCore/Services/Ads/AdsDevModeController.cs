/*
 * Builds a card with a label and a button that opens the ads debugger; the platform is looked up
 * when the button is pressed, not when the row is built.
 */
namespace Tarrowind.GameCore.Services.Ads;

/// <summary>The ads row on the developer page.</summary>
public sealed class AdsDevModeController : Row
{
    public AdsDevModeController()
    {
        Background = Sprites.Kit.Card;
        FlexibleWidth = 1;
        Spacing = Theme.WideGap;
        Padding = new Insets(12, 3, 8, 6);
        Add(new Label(Texts.KrgcUiDevmodeAds) { Style = Theme.Name, FlexibleWidth = 1 });
        Add(new Button(Texts.KrgcUiDevmodeAdsDebugger, () => Stage.Platform.Ads.ShowDebugger())
        {
            Look = ButtonLook.Neutral, Height = 26,
        });
    }
}
