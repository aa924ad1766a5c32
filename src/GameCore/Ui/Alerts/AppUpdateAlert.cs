namespace Tarrowind.GameCore.Ui.Alerts;

/// <summary>Says that this version is too old to be played. It can't be closed.</summary>
public sealed class AppUpdateAlert : Alert
{
    public static readonly AppUpdateAlert Instance = new();

    private AppUpdateAlert()
    {
        Icon = Sprites.Icons.ArrowUp;
        Title = Texts.KrgcUiUpdateTitle;
        Message = Texts.KrgcUiUpdateMessage;
        Content = static _ => new StoreButton();
    }

    /// <summary>Games in the same process share the alert, but not the features. So each view creates its own button.</summary>
    private sealed class StoreButton : Row
    {
        public StoreButton()
        {
            var defaults = KRGC.Features.CoreDefaults();
            Add(new Button(Texts.KrgcUiUpdateButton, () => Stage.Platform.OpenApplicationStore(defaults.AppStoreLink)));
        }
    }
}
