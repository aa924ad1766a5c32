/*
 * Queues batches of alerts and answers them one at a time by clicking their buttons, with a banner
 * at the end. Each alert's callback writes a word into the answer field, and the checks read it to
 * learn which button took effect. The clicks must follow the order in which the alerts were added,
 * since the next one waits for the one before it. The features are built by a component and given
 * their widgets in OnFirstFrame, before the script uses them.
 */
using Tarrowind.Engine.Platform;
using Tarrowind.GameCore.Ui.Alerts;
using Tarrowind.GameCore.Ui.Notifications;

namespace Tarrowind.Gallery.Framework;

/// <summary>Alerts, which wait for an answer one after another, and banners, which need none.</summary>
public sealed class AlertsScene : KitScene
{
    private readonly Widget alerts = new() { Anchor = Anchor.Fill };
    private readonly NotificationController banners = new();
    /// <summary>
    /// Holds only the latest answer, so each check has to come before another callback overwrites
    /// it.
    /// </summary>
    private string answer = "";
    private Task? agreement;

    public AlertsScene()
    {
        AddComponent(new GCBehaviour(new GCConfig(), static (config, root) => FeatureStorageBuilder.BuildBasics(config, root)));
        Show(alerts);
        Show(banners);

        // Queues four alerts at once. The steps up to "restore it" answer them in this order, so
        // an alert added or moved here needs its clicks moved too.
        Step("a failed start", () =>
        {
            Ask(ErrorAlert.AtStart(() => Answer("again"), code: 7));
            Ask(new YesNoAlert(
                AlertType.Destructive, Texts.KrgcExitHeader, Texts.KrgcExitMessage,
                Texts.KrgcExitConfirm, Texts.Cancel, () => Answer("leave"), () => Answer("stay")));
            Ask(new SaveSelectAlert(
                new(93_000, SavedWaves.Describe(2, 3, 12_500, 40)), new(180_000, SavedWaves.Describe(2, 11, 96_000, 15)),
                () => Answer("device"), () => Answer("cloud"))
            {
                Notes =
                [
                    Texts.KrgcUiSaveselectDamaged,
                    Texts.KrgcUiSaveselectOrigin(SaveSelectAlert.TextOf(4_000)),
                    "/home/ann/.local/share/Bulwarth/cloud",
                ],
            });
            Ask(new SaveRestoreAlert(() => Answer("restored"), () => Answer("started over")));
        });
        Step("try again", () => Click(Texts.KrgcInitErrorBtn));
        Check("it tries again", () => answer == "again");
        Step("stay", () => Click(Texts.Cancel));
        Check("the player stays", () => answer == "stay");
        Step("take the progress from the cloud", () => Click(Texts.KrgcUiSaveselectCloud));
        Step("it is the right one", () => Click(Texts.KrgcUiSaveselectContinue));
        Check("the cloud wins", () => answer == "cloud");
        Step("refuse old progress", () => Click(Texts.KrgcUiSaverestoreNo));
        // Refusing asks for confirmation first; cancelling that leads back to the question, where
        // the next step can still restore the progress.
        Step("think again", () => Click(Texts.Cancel));
        Step("restore it", () => Click(Texts.KrgcUiSaverestoreRestore));
        Check("it is restored", () => answer == "restored");
        Step("the save of another account", () =>
        {
            var questions = new SaveQuestions(
                KRGC.Features.Alerts(), KRGC.Features.Notifications(), new(), Stage.Platform.Date);
            // The task is stored and not awaited, because it finishes only after the next step has
            // clicked the alert. Waiting here would hold up that click.
            agreement = questions.AgreesToLoseOtherAccount();
        });
        Step("give it up", () => Click(Texts.KrgcWrongAccountAlertAction));
        Check("the start goes on", () => agreement!.IsCompleted);
        // Queues ten alerts, and the steps below answer the first nine. The update alert comes
        // last because no step closes it, and anything queued behind it would stay waiting.
        Step("the stars", () =>
        {
            Ask(new RateAlert(stars => Answer($"{stars} stars"), () => Answer("later")));
            Ask(new BadRateAlert());
            Ask(new GDPRAlert(
                () => Task.FromResult<Reply<Null>>(answer == "signed up" ? Null.Value : Failure.Unknown), null));
            Ask(new AppTrackingAsyncAlert(isAllowed => Answer(isAllowed ? "allowed" : "delayed")));
            Ask(new BonusAlert(new BonusAlertContent(150, HasOtherStuff: true)
            {
                Gifts = [new(Sprites.Icons.Gold, 700, Texts.OfGold), new(Sprites.Icons.Wheel, 3, Texts.OfSpins.For(3))],
            }));
            // A null fault means that the purchase went through, so the answer becomes "bought";
            // otherwise it is the fault's own text.
            Ask(new TestPurchaseAlert(
                new StoreProduct("crystals_40", ProductKind.Consumable, "handful of crystals", 1.99m),
                fault => Answer(fault?.ToString() ?? "bought")));
            // The same alert with an amount of 0, which covers a bonus of other things without
            // crystals.
            Ask(new BonusAlert(new BonusAlertContent(0, HasOtherStuff: true)));
            Ask(new BonusRestartAlert());
            Ask(new NoticeAlert(Sprites.Icons.Flag, Texts.AnnounceItem8, Texts.AnnounceItemReady8, Texts.AnnounceClose));
            Ask(AppUpdateAlert.Instance);
        });
        // Children are counted from zero, so index 1 is the second star and yields "2 stars".
        Step("two of them", () => Click(All<Stars>().Single().Children[1]));
        Check("two stars are counted", () => answer == "2 stars");
        Step("no time for letters", () => Click(Texts.KrgcLater));
        Step("sign up without a connection", () => Click(Texts.KrgcUiGdprSignUp));
        Step("sign up", () =>
        {
            // Must come before the click, because the alert's sign-up callback reads the answer to
            // choose between success and failure.
            Answer("signed up");
            Click(Texts.KrgcUiGdprSignUp);
        });
        Step("allow it", () => Click(Texts.KrgcUiTrackingAllow));
        Check("it is allowed", () => answer == "allowed");
        Step("take the crystals", () => Click(Texts.KrgcUiBonusTake));
        Step("buy more of them", () => Click(Texts.KrgcUiTestStoreBuy));
        Check("they are bought", () => answer == "bought");
        Step("take a gift", () => Click(Texts.KrgcUiBonusTake));
        Step("all right", () => Click(Texts.KrgcUiOk));
        Step("on to the next castle", () => Click(Texts.AnnounceClose));
        Step("a banner", () => KRGC.Features.Notifications().ShowNotification(new(NotificationType.Warning, "The disk is full")));
    }

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        // Without a root the alerts have no widget to appear in. It is set after the base call and
        // before any step adds an alert.
        KRGC.Features.Alerts().Root = alerts;
        KRGC.Features.Notifications().Inject(banners);
    }

    private static void Ask(Alert alert) => KRGC.Features.Alerts().AddAlert(alert);

    private void Answer(string given) => answer = given;
}
