/*
 * Holds one row for the connected state and one for the error, and shows the one that matches the
 * feature's CloudConnected. ShowPanels makes that choice when the panel is created, on each change
 * of the connection, and after an attempt to connect.
 */
namespace Tarrowind.GameCore.Ui.Settings;

/// <summary>Shows whether the player's progress is safe in the cloud, with a button to connect if it isn't.</summary>
public sealed class SettingsSavePanelController : Column
{
    private readonly SaveFeature saveFeature;
    private readonly Widget savedPanel, errorPanel;
    private readonly Button connect;

    public SettingsSavePanelController(SaveFeature saveFeature)
    {
        this.saveFeature = saveFeature;
        ExpandWidth = true;
        connect = new Button(Texts.KrgcUiSettingsCloudConnect, () => Connect().Forget()) { Height = 26 };
        var tick = new Picture(Sprites.Icons.Tick) { Width = 22 };
        savedPanel = Add(new SettingRow(Sprites.Icons.Cloud, Texts.KrgcUiSettingsCloudOk, tick));
        errorPanel = Add(new SettingRow(Sprites.Icons.Cloud, Texts.KrgcUiSettingsCloudError, connect));
    }

    protected override void OnCreated()
    {
        saveFeature.OnConnectionStatusChanged += ShowPanels;
        ShowPanels();
    }

    /// <summary>
    /// Undoes the subscription from OnCreated. Otherwise the feature would keep a reference to the
    /// destroyed panel and go on calling it.
    /// </summary>
    protected override void OnDestroyed() => saveFeature.OnConnectionStatusChanged -= ShowPanels;

    private async Task Connect()
    {
        connect.IsBusy = true;
        await saveFeature.RestoreCloudConnection();
        // Called directly too, so the button stops being busy even if the attempt has changed
        // nothing and raised no event.
        ShowPanels();
    }

    private void ShowPanels()
    {
        connect.IsBusy = false;
        savedPanel.Active = saveFeature.CloudConnected;
        errorPanel.Active = !saveFeature.CloudConnected;
    }
}
