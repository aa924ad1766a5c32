/*
 * Checks the order, blocking and answers of alerts by adding them and tapping their labels as a
 * player would. The answers write to told, so its content shows both which callbacks ran and in
 * what order. Question builds an alert that logs its own name, and Click finds a label and lets
 * time pass around the tap. Fields are initialized from top to bottom, so the game interface
 * exists before the alerts feature is fetched from it.
 */
namespace Tarrowind.GameCore.Tests.Ui;

public class AlertsFeatureTests
{
    private readonly TestInterface game = new();
    private readonly AlertsFeature alerts = KRGC.Features.Alerts();
    private readonly List<string> told = [];

    [Fact]
    public void Alerts_come_one_at_a_time_and_those_added_by_an_answer_come_last()
    {
        // The answer to "first" adds a third question while "second" is already waiting, so the
        // new one goes behind it.
        alerts.AddAlert(Question("first", () => alerts.AddAlert(Question("asked by the first"))));
        alerts.AddAlert(Question("second"));
        // A null alert takes no place in the queue: three rounds answer exactly the three
        // questions.
        alerts.AddAlert(null);

        for (var i = 0; i < 3; i++)
        {
            game.Host.Run(0.3f);
            Assert.Single(game.Canvas.AlertsRoot.Children);
            Click("Yes");
        }

        Assert.Equal(["first", "second", "asked by the first"], told);
    }

    [Fact]
    public void An_alert_has_one_answer_however_fast_the_player_is()
    {
        alerts.AddAlert(Question("question"));
        game.Host.Run(0.3f);
        var yes = Find("Yes");
        // The label is kept from before the first tap, so the second tap reaches an alert already
        // answered. A second answer would add "question" again, and the back key could add "no".
        game.Host.Tap(yes);
        game.Host.Tap(yes);
        game.Host.PressKey(Key.Escape);
        game.Host.Run(0.3f);
        Assert.Equal(["question"], told);
        Assert.Empty(game.Canvas.AlertsRoot.Children);
    }

    [Fact]
    public void Whoever_blocks_a_kind_holds_back_all_alerts_that_are_of_it_and_no_others()
    {
        Assert.True(alerts.AddBlocker(this, AlertKinds.Badge));
        // An owner that already blocks is turned down, and its new kinds are not added, as the
        // check for Default below shows.
        Assert.False(alerts.AddBlocker(this, AlertKinds.Default));
        // One blocked kind among those asked for is enough for true.
        Assert.True(alerts.HasBlockers(AlertKinds.Badge | AlertKinds.Default));
        Assert.False(alerts.HasBlockers(AlertKinds.Default));

        // This alert is both Default and Badge, so the block on Badge holds it back, while the
        // question added after it passes.
        alerts.AddAlert(new BadgeAlert());
        alerts.AddAlert(Question("question"));
        Click("Yes");
        Assert.Empty(game.Canvas.AlertsRoot.Children);

        Assert.False(alerts.RemoveBlocker(told));
        Assert.True(alerts.RemoveBlocker(this));
        // No frame has run since the blocker went, so the waiting alert must open within
        // RemoveBlocker.
        Assert.Single(game.Canvas.AlertsRoot.Children);
    }

    [Fact]
    public void Who_wants_to_start_over_is_asked_once_more_before_anything_else()
    {
        alerts.AddAlert(new SaveRestoreAlert(() => told.Add("restored"), () => told.Add("started over")));
        alerts.AddAlert(new SaveRestoreAlert(() => told.Add("restored"), () => told.Add("started over")));

        // Cancel and the back key both leave the confirmation without an answer, so told is still
        // empty when Restore is clicked.
        Click(Texts.KrgcUiSaverestoreNo);
        Click(Texts.Cancel);
        Click(Texts.KrgcUiSaverestoreNo);
        game.GoBack();
        game.GoBack();
        Click(Texts.KrgcUiSaverestoreRestore);
        Assert.Equal(["restored"], told);

        // Restore has closed the first alert, so these clicks go to the second one.
        Click(Texts.KrgcUiSaverestoreNo);
        Click(Texts.KrgcUiSaverestoreStartOver);
        Assert.Equal(["restored", "started over"], told);
    }

    [Fact]
    public void Progress_is_chosen_and_the_choice_confirmed()
    {
        alerts.AddAlert(new SaveSelectAlert(
            new(25 * 60 * 60, ["wave 3"]), new(59, []), () => told.Add("device"), () => told.Add("cloud")));
        game.Host.Run(0.3f);
        // 25 * 60 * 60 seconds are 1 day, 1 hour and 0 minutes; 59 seconds are not yet a minute
        // and show as zeros. Find throws when the text is missing, so the call is itself the
        // check.
        Find(Texts.KrgcDhmFormat(1, 1, 0));
        Find(Texts.KrgcDhmFormat(0, 0, 0));

        // Continuing before a choice, picking either side and going back must not run a callback;
        // that takes a choice followed by Continue.
        Click(Texts.KrgcUiSaveselectContinue);
        Click(Texts.KrgcUiSaveselectDevice);
        Click(Texts.KrgcUiSaveselectCloud);
        game.GoBack();
        Assert.Empty(told);
        Click(Texts.KrgcUiSaveselectCloud);
        Click(Texts.KrgcUiSaveselectContinue);
        Assert.Equal(["cloud"], told);
    }

    [Fact]
    public void The_store_asks_while_the_alert_that_buys_has_stepped_aside_and_other_alerts_wait_for_both()
    {
        var store = new SandboxStore(game.Host.Stage.Platform.Folder);
        TestPurchaseAlert.AskFor(store, alerts);
        alerts.AddAlert(new Offer(async view =>
        {
            // The offer has to step aside before the store asks, or the store's question would
            // wait behind it. "later" is added in between and still must not show until the offer
            // is closed.
            view.StepAside();
            alerts.AddAlert(Question("later"));
            told.Add($"{await store.Ask(new StoreProduct("gold", ProductKind.Subscription, "Gold", 5))}");
            view.ComeBack();
        }));

        Click("Buy");
        Click(Texts.Cancel);
        Click("Buy");
        Click(Texts.KrgcUiTestStoreBuy);
        game.GoBack();
        Click("Yes");

        // The empty entry is the purchase that went through. Buy was clicked twice, so "later" was
        // added twice, but a single Yes answers just one of them.
        Assert.Equal(["Cancelled", "", "later"], told);
    }

    /// <summary>
    /// The name is logged before yes runs, so whatever yes logs or adds comes after it; yes may be
    /// null.
    /// </summary>
    private YesNoAlert Question(string name, Block? yes = null) => new(AlertType.Positive, name, "", "Yes", "No", () =>
    {
        told.Add(name);
        yes.SafeInvoke();
    }, () => told.Add("no"));

    /// <summary>
    /// Of several labels with the same text, the last in the tree is taken.
    /// </summary>
    private Label Find(Phrase words) => game.Canvas.AlertsRoot.All<Label>().Last(label => label.Text == words);

    /// <summary>
    /// The time before the tap lets a new alert open, and the time after it lets the answer take
    /// effect, so calls can follow each other directly.
    /// </summary>
    private void Click(Phrase words)
    {
        game.Host.Run(0.3f);
        game.Host.Tap(Find(words));
        game.Host.Run(0.3f);
    }

    private sealed class BadgeAlert : Alert
    {
        public override AlertKinds Kind => AlertKinds.Default | AlertKinds.Badge;
    }

    private sealed class Offer : Alert
    {
        public Offer(Func<AlertView, Task> buy)
        {
            // The same button is listed in Answers too, so the back key and a tap on "No" give the
            // same answer.
            BackAnswer = new AlertButton("No", null, ButtonLook.Neutral);
            Answers = [BackAnswer, new AlertButton("Buy", null, ButtonLook.Go) { Handler = view => buy(view) }];
        }
    }
}
