/*
 * Checks who receives the back key: registered listeners, screens in front of others, or the
 * question whether to leave. Listeners and screens write their names to told when they are asked,
 * so its order is the order of asking. When nobody uses the key, the question comes up as an
 * alert, and Questions finds it on the canvas.
 */
namespace Tarrowind.GameCore.Tests.Ui;

public class BackPressFeatureTests
{
    private readonly TestInterface game = new();
    private readonly BackPressFeature backPress = KRGC.Features.BackPress();
    private readonly List<string> told = [];

    [Fact]
    public void The_latest_listener_is_asked_first_and_the_others_only_when_it_has_no_use_for_the_key()
    {
        var first = new Listener(told, "first", true);
        var second = new Listener(told, "second", false);
        Assert.True(backPress.AddListener(first));
        Assert.True(backPress.AddListener(second));
        // A listener already registered is refused and keeps its place, so second is still asked
        // first; null is refused too.
        Assert.False(backPress.AddListener(first));
        Assert.False(backPress.AddListener(null));

        game.GoBack();
        Assert.True(backPress.RemoveListener(second));
        Assert.False(backPress.RemoveListener(second));
        game.GoBack();
        backPress.Disable();
        game.GoBack();

        // The first press asks second, which declines, and then first. The next press finds only
        // first, and the last one nobody, as the feature is disabled.
        Assert.Equal(["second", "first", "first"], told);
    }

    [Fact]
    public void Nothing_behind_a_screen_that_handles_the_back_key_gets_it_whichever_registered_first()
    {
        game.Host.Stage.Root.Add(new Canvas { Children = [new Screen(told, "behind"), new Screen(told, "in front")] });
        // The screen in front registers first, so by order of registration alone the one behind
        // would be asked before it.
        backPress.AddListener(game.Host.Stage.Root.All<Screen>().Last());
        backPress.AddListener(game.Host.Stage.Root.All<Screen>().First());

        game.GoBack();

        Assert.Equal(["in front"], told);
    }

    [Fact]
    public void Without_anything_to_go_back_from_the_player_is_asked_whether_he_wants_to_leave()
    {
        backPress.OnCancel += () => told.Add("stays");
        // The text depends on IsEnding, so the check at the end also proves that OnExit is raised
        // before the application starts to end.
        backPress.OnExit += () => told.Add(game.Host.Stage.Application.IsEnding ? "too late" : "leaves");

        // The first press opens the question and the second one cancels it.
        game.GoBack();
        game.GoBack();
        Assert.Equal(["stays"], told);
        Assert.Empty(Questions);

        game.Host.PressKey(Key.Escape);
        game.Host.Run(0.3f);
        game.Host.Tap(Questions.Single().All<Label>().Single(label => label.Text == Texts.KrgcExitConfirm));

        Assert.Equal(["stays", "leaves"], told);
        Assert.True(game.Host.Stage.Application.IsEnding);
    }

    [Fact]
    public void The_question_comes_once_however_often_the_key_is_pressed_while_nothing_can_be_shown()
    {
        // Without a root no alert can be shown, so the question has to wait while four more
        // presses arrive.
        KRGC.Features.Alerts().Root = null;
        for (var i = 0; i < 5; i++)
            game.GoBack();

        KRGC.Features.Alerts().Root = game.Canvas.AlertsRoot;
        game.Host.Run(0.3f);
        Assert.Single(Questions);
        // One press closes the question; if others had been queued behind it, the next would now
        // be showing.
        game.GoBack();

        Assert.Empty(Questions);
    }

    private IEnumerable<AlertFrame> Questions => game.Canvas.All<AlertFrame>();

    /// <summary>
    /// An answer of true ends the search for a listener, false passes the key on to the next one.
    /// </summary>
    private sealed class Listener(List<string> told, string name, bool answer) : IBackPressListener
    {
        public bool OnBackPress()
        {
            told.Add(name);
            return answer;
        }
    }

    /// <summary>
    /// Being a widget as well as a listener gives it a place in the scene, by which front and back
    /// are told apart.
    /// </summary>
    private sealed class Screen(List<string> told, string name) : Widget, IBackPressListener
    {
        public bool OnBackPress()
        {
            told.Add(name);
            return true;
        }
    }
}
