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

    /// <summary>Created for each view, as the shared alert outlives the features if one process runs several games.</summary>
    private sealed class StoreButton : Row
    {
        public StoreButton()
        {
            var defaults = KRGC.Features.CoreDefaults();
            Add(new Button(Texts.KrgcUiUpdateButton, () => Stage.Platform.OpenApplicationStore(defaults.AppStoreLink)));
        }
    }
}
