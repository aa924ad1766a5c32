/*
 * Puts export and import side by side, each with its own name field and button. Both methods mark
 * their button as busy, await the feature with the trimmed name, and report a failure through
 * Tell. They differ after a success: an export shows a banner, whereas an import leaves the panel
 * as it is because the game ends.
 */
using Tarrowind.GameCore.Features.SaveExchange;

namespace Tarrowind.GameCore.Features.DevMode.Fragments.SaveExchange;

/// <summary>The developers' panel that exports the save under a name, or imports one and ends the game.</summary>
public sealed class SaveExchangeDevModeController : Row
{
    private const int ControlHeight = 28;

    private readonly SaveExchangeFeature saveExchange;
    private readonly NotificationsFeature notifications;
    /// <summary>
    /// Two separate fields, so a name typed for an export can't be imported by mistake.
    /// </summary>
    private readonly Field exportSaveNameField = NameField(), importSaveNameField = NameField();
    private readonly Button exportButton, importButton;

    public SaveExchangeDevModeController(SaveExchangeFeature saveExchange, NotificationsFeature notifications)
    {
        this.saveExchange = saveExchange;
        this.notifications = notifications;
        Background = Sprites.Kit.Card;
        FlexibleWidth = 1;
        Spacing = Theme.Gap;
        Padding = new Insets(8, 5, 8, 8);
        Children =
        [
            exportSaveNameField,
            exportButton = new Button(Texts.KrgcUiDevmodeExport, () => Export().Forget()) { Height = ControlHeight },
            importSaveNameField,
            importButton = new Button(Texts.KrgcUiDevmodeImport, () => Import().Forget())
            {
                Height = ControlHeight, Look = ButtonLook.Danger,
            },
        ];
    }

    private static Field NameField() =>
        new(Texts.KrgcUiDevmodeSaveName) { Width = 110, FlexibleWidth = 1, Height = ControlHeight };

    private async Task Export()
    {
        exportButton.IsBusy = true;
        var reply = await saveExchange.ExportCurrentSave(exportSaveNameField.Text.Trim());
        // Reset before the reply is looked at, so the button is usable again after a success as
        // well as after a failure.
        exportButton.IsBusy = false;
        if (reply.Succeeded)
            notifications.ShowNotification(new Notification(NotificationType.Positive, Texts.KrgcUiDevmodeExported));
        else
            Tell(reply);
    }

    /// <summary>
    /// The button stops being busy only after a failure. After a success it stays busy until the
    /// game has quit.
    /// </summary>
    private async Task Import()
    {
        importButton.IsBusy = true;
        var reply = await saveExchange.ImportSave(importSaveNameField.Text.Trim());
        // After a success, the game is about to quit.
        if (reply.Succeeded)
            return;
        importButton.IsBusy = false;
        Tell(reply);
    }

    /// <summary>
    /// Expects a failed reply. The message is optional, so an empty text takes its place next to
    /// the code.
    /// </summary>
    private void Tell(Reply<Null> failed) => notifications.ShowNotification(
        new Notification(NotificationType.Warning, Texts.KrgcUiDevmodeFailed(failed.Code, failed.Message ?? "")));
}
