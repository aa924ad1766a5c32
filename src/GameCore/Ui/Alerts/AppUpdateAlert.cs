namespace Tarrowind.GameCore.Ui.Alerts;

/// <summary>This version is too old to be played. There is no way past it.</summary>
public sealed class AppUpdateAlert : Alert
{
    public static readonly AppUpdateAlert Instance = new();

    private AppUpdateAlert()
    {
        (Icon, Title, Message) = (Sprites.Icons.ArrowUp, Texts.KrgcUiUpdateTitle, Texts.KrgcUiUpdateMessage);
        var defaults = KRGC.Features.CoreDefaults();
        Content = view =>
            new Button(Texts.KrgcUiUpdateButton, () => view.Stage.Platform.OpenApplicationStore(defaults.AppStoreLink));
    }
}
