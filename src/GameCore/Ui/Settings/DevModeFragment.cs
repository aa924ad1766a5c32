/*
 * Builds its rows once, in OnCreated: first the technical details, then the panels of those
 * features that are present. The details and the ads panel are there for everyone, while the
 * panels for saves and the game's own panel need a developer's application.
 */
using Tarrowind.GameCore.Services.Ads;
using Tarrowind.GameCore.Features.DevMode.Fragments.SaveExchange;
using Tarrowind.GameCore.Features.SaveExchange;

namespace Tarrowind.GameCore.Ui.Settings;

/// <summary>The page with technical details for support, and with tools for developers.</summary>
public sealed class DevModeFragment : Fragment
{
    public DevModeFragment() : base(Texts.KrgcUiDevmodeTitle)
    {
        Frame.Padding = new Insets(26, 34, 26, 22);
        Frame.Spacing = 3;
        Frame.MinWidth = 360;
    }

    public override int FragmentId => FragmentKindUtils.GetFragmentId(CoreFragmentKind.DevMode);

    protected override void OnCreated()
    {
        base.OnCreated();
        var platform = Stage.Platform;
        var features = KRGC.Features;
        Tell(Texts.ClansSupportGame, $"{AppVersion.Name} {NativeUtils.GetBundleVersion()}");
        Tell(Texts.ClansSupportAndroidVersion, platform.GetOSVersion());
        Tell(Texts.ClansSupportDevice, platform.Device.Model);
        Tell(Texts.KrgcUiDevmodeFolder, platform.Folder.Path);
        // Stands before the check for developers, so the ads panel also appears for support.
        if (features.Ads() != null)
            Frame.Add(new AdsDevModeController());
        // Whatever is added below this point stays hidden from ordinary players.
        if (!Stage.Application.IsForDeveloper)
            return;
        if (features.SaveExchange() is { } saveExchange)
            Frame.Add(new SaveExchangeDevModeController(saveExchange, features.Notifications()));
        if (features.GetFeature<SaveFeature>() is { } save)
            Frame.Add(new SaveDevModeController(save, features.Notifications()));
        // The game's delegate runs for each page created and may be unset or return null; in both
        // cases no panel is added.
        if (features.Settings().DevModePanel?.Invoke() is { } gamePanel)
            Frame.Add(gamePanel);
    }

    /// <summary>
    /// The name takes the spare width, which pushes the value to the right edge of the card.
    /// </summary>
    private void Tell(Phrase name, string value) => Frame.Add(new Row
    {
        Background = Sprites.Kit.Card, FlexibleWidth = 1, Spacing = Theme.WideGap, Padding = new Insets(12, 5, 12, 8),
        Children = [new Label(name) { Style = Theme.Name, FlexibleWidth = 1 }, new TextLine(Theme.Text, value)],
    });
}
