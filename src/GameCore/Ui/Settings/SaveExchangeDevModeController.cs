using Tarrowind.GameCore.Features.SaveExchange;

namespace Tarrowind.GameCore.Features.DevMode.Fragments.SaveExchange;

/// <summary>The developers' panel that exports the save under a name, or imports one and ends the game.</summary>
public sealed class SaveExchangeDevModeController : Row
{
    private const int ControlHeight = 28;

    private readonly SaveExchangeFeature saveExchange;
    private readonly NotificationsFeature notifications;
    private readonly Field exportSaveNameField = NameField(), importSaveNameField = NameField();
    private readonly Button exportButton, importButton;

    public SaveExchangeDevModeController(SaveExchangeFeature saveExchange, NotificationsFeature notifications)
    {
        (this.saveExchange, this.notifications) = (saveExchange, notifications);
        (Background, FlexibleWidth, Spacing, Padding) = (Sprites.Kit.Card, 1, Theme.Gap, new Borders(8, 5, 8, 8));
        Children =
        [
            exportSaveNameField,
            exportButton = new Button(Texts.KrgcUiDevmodeExport, Export) { Height = ControlHeight },
            importSaveNameField,
            importButton = new Button(Texts.KrgcUiDevmodeImport, Import) { Height = ControlHeight, Look = ButtonLook.Danger },
        ];
    }

    private static Field NameField() =>
        new(Texts.KrgcUiDevmodeSaveName) { Width = 110, FlexibleWidth = 1, Height = ControlHeight };

    private void Export()
    {
        exportButton.IsBusy = true;
        saveExchange.ExportCurrentSave(
            exportSaveNameField.Text.Trim(),
            () => End(exportButton, NotificationType.Positive, Texts.KrgcUiDevmodeExported),
            FailureOf(exportButton));
    }

    private void Import()
    {
        importButton.IsBusy = true;
        saveExchange.ImportSave(importSaveNameField.Text.Trim(), FailureOf(importButton));
    }

    private FailBlock FailureOf(Button button) =>
        (code, message) => End(button, NotificationType.Warning, Texts.KrgcUiDevmodeFailed(code, message ?? ""));

    private void End(Button button, NotificationType type, Phrase message)
    {
        button.IsBusy = false;
        notifications.ShowNotification(new Notification(type, message));
    }
}
