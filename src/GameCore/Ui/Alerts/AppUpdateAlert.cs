namespace Tarrowind.GameCore.Ui.Alerts;

/// <summary>This version is too old to be played. There is no way past it.</summary>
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

    /// <summary>Made for each view: the alert outlives the features where one process plays several games.</summary>
    private sealed class StoreButton : Row
    {
        public StoreButton()
        {
            var defaults = KRGC.Features.CoreDefaults();
            Add(new Button(Texts.KrgcUiUpdateButton, () => Stage.Platform.OpenApplicationStore(defaults.AppStoreLink)));
        }
    }
}
