using Tarrowind.GameCore.Ui.Alerts;

namespace Tarrowind.Clans.Screens.Window;

/// <summary>The questions before a player loses their clan.</summary>
public static class AlertsBuilder
{
    public static Alert CreateKickUserAlert(Phrase userName, Block? onAccept, Block? onCancel = null) => new YesNoAlert(
        AlertType.Negative, Texts.ClansAlertKickUserT, Texts.ClansAlertKickUserD(userName), Texts.ClansAlertKickUserAct,
        Texts.Cancel, onAccept, onCancel);

    public static Alert CreateLeaveClanAlert(Block? onAccept, Block? onCancel = null) => new YesNoAlert(
        AlertType.Negative, Texts.ClansAlertExitClanT, Texts.ClansAlertExitClanD, Texts.ClansAlertExitClanAct,
        Texts.Cancel, onAccept, onCancel);

    public static Alert CreateDestroyClanAlert(Block? onAccept, Block? onCancel = null) => new YesNoAlert(
        AlertType.Destructive, Texts.ClansAlertDesClanT, Texts.ClansAlertDesClanD, Texts.ClansAlertDesClanAct,
        Texts.Cancel, onAccept, onCancel);
}
