namespace Tarrowind.GameCore.Services.Ads;

/// <summary>The ads' row of the developer page.</summary>
public sealed class AdsDevModeController : Row
{
    public AdsDevModeController()
    {
        (Background, FlexibleWidth, Spacing, Padding) = (Sprites.Kit.Card, 1, Theme.WideGap, new Borders(12, 3, 8, 6));
        Add(new Label(Texts.KrgcUiDevmodeAds) { Style = Theme.Name, FlexibleWidth = 1 });
        Add(new Button(Texts.KrgcUiDevmodeAdsDebugger, () => Stage.Platform.Ads.ShowDebugger())
        {
            Look = ButtonLook.Neutral, Height = 26,
        });
    }
}
