/*
 * Runs the game's real alert and notification features inside the gallery and clicks through them.
 * One step queues four alerts, and the later steps press their buttons in the same order, so steps
 * can't be swapped or left out. Each button writes a word into a shared field, which the checks
 * compare.
 */
using Tarrowind.Content;
using Tarrowind.Engine.Interface;
using Tarrowind.Engine.Text;
using Tarrowind.Gallery.Kit;
using Tarrowind.GameCore;
using Tarrowind.GameCore.Features;
using Tarrowind.GameCore.Ui.Alerts;
using Tarrowind.GameCore.Ui.Kit;
using Tarrowind.GameCore.Ui.Notifications;

namespace Tarrowind.Gallery.Alerts;

/// <summary>Questions that want an answer, one after another, and banners that want none.</summary>
public sealed class AlertsScene : KitScene
{
    private readonly Widget alerts = new() { Anchor = Anchor.Fill };
    private readonly NotificationController banners = new();
    /// <summary>
    /// Holds only the latest answer, so each check has to come before the next click that gives
    /// one.
    /// </summary>
    private string answer = "";

    public AlertsScene()
    {
        AddComponent(new GCBehaviour(new GCConfig(), (_, _) => new FeatureStorage([new AlertsFeature(), new NotificationsFeature()])));
        Show(alerts);
        Show(banners);

        Step("a failed start", () =>
        {
            Ask(ErrorAlert.AtStart(() => Answer("again"), 7));
            Ask(new YesNoAlert(AlertType.Destructive, Texts.KrgcExitHeader, Texts.KrgcExitMessage, Texts.KrgcExitConfirm, Texts.Cancel,
                () => Answer("leave"), () => Answer("stay")));
            Ask(new SaveSelectAlert(93_000, 180_000, () => Answer("device"), () => Answer("cloud")));
            Ask(new SaveRestoreAlert(() => Answer("restored"), () => Answer("started over")));
        });
        Step("try again", () => Click(Texts.KrgcInitErrorBtn));
        Check("it tries again", () => answer == "again");
        Step("stay", () => Click(Texts.Cancel));
        Check("the player stays", () => answer == "stay");
        Step("take the progress from the cloud", () => Click(Texts.KrgcUiSaveselectCloud));
        Check("the cloud wins", () => answer == "cloud");
        // Refusing has no check of its own: the next step cancels the question that follows, and
        // only then is the progress restored.
        Step("refuse old progress", () => Click(Texts.KrgcUiSaverestoreNo));
        Step("think again", () => Click(Texts.Cancel));
        Step("restore it", () => Click(Texts.KrgcUiSaverestoreRestore));
        Check("it is restored", () => answer == "restored");
        Step("a banner", () => KRGC.Features.Notifications().ShowNotification(new(NotificationType.Warning, "The disk is full")));
    }

    /// <summary>
    /// Hands the features the two widgets that the constructor has put on the screen. Steps reach
    /// them only through the features, so this has to happen before the first step.
    /// </summary>
    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        KRGC.Features.Alerts().Root = alerts;
        KRGC.Features.Notifications().Inject(banners);
    }

    private static void Ask(Alert alert) => KRGC.Features.Alerts().AddAlert(alert);

    private void Answer(string given) => answer = given;
}
