/*
 * Checks the basic widgets, such as buttons, fields and switches, on a headless stage. Show puts a
 * widget on a fresh canvas and hands it back; the test then taps or presses it through the host,
 * lets frames pass, and reads its state, sprites or pixels. The library is static and shared by
 * the tests, while the host and the click counter are new for each one.
 */
namespace Tarrowind.GameCore.Tests.Ui;

public class KitTests
{
    private static readonly Library library = new(Library.Folder, DeviceScreen.SmallestStep);

    private readonly HeadlessHost host = new(library);
    private int clicks;

    [Theory]
    [InlineData("disabled", 0)]
    [InlineData("in a disabled panel", 0)]
    [InlineData("busy", 0)]
    [InlineData("ready", 1)]
    public void A_button_is_clicked_only_while_it_can_be(string state, int expected)
    {
        // Each state name switches one condition; "ready" matches none of them, so the button
        // stays usable.
        var button = new Button("Go", () => clicks++) { Interactable = state != "disabled", IsBusy = state == "busy" };
        Show(new Panel("Title") { Interactable = state != "in a disabled panel", Children = [button] });

        host.Tap(button);

        Assert.Equal(expected, clicks);
    }

    [Fact]
    public void A_field_shows_that_it_is_edited_while_the_mouse_selects_in_it_and_its_title_and_hint_redden_with_a_fault()
    {
        var title = Show(new Label("Name"));
        var field = Show(new Field("Your name") { Title = title });
        var frame = field.All<Picture>().First();
        var calm = title.Color;

        // The mouse is pressed and not released, so the field is still being edited in the checks
        // that follow.
        host.Press(host.MiddleOf(field).X, host.MiddleOf(field).Y);
        host.NextFrame();
        Assert.Equal(Sprites.Kit.FieldFocus, frame.Sprite);

        field.Fault = "Too short";
        Assert.Equal((Sprites.Kit.FieldError, Theme.Fault, Theme.Fault), (frame.Sprite, title.Color, field.HintColor));
        // Clearing the fault brings back the focus frame, not the plain one, because editing goes
        // on beneath the fault.
        field.Fault = default;
        Assert.Equal((Sprites.Kit.FieldFocus, calm, Theme.Hint), (frame.Sprite, title.Color, field.HintColor));

        // Disabling the field ends the editing look even though the mouse is still down.
        field.Interactable = false;
        host.NextFrame();
        Assert.Equal(Sprites.Kit.Field, frame.Sprite);
    }

    [Fact]
    public void A_price_that_is_too_high_is_refused_and_buys_nothing()
    {
        var refused = 0;
        var buy = Show(new PriceButton(Sprites.Icons.Gold, ButtonLook.Go, () => clicks++) { Price = "900", IsTooDear = true });
        buy.Refused += () => refused++;

        // The tap is not lost: it raises Refused in place of the click action.
        host.Tap(buy);
        Assert.Equal((0, 1), (clicks, refused));

        buy.IsTooDear = false;
        host.Tap(buy);
        Assert.Equal((1, 1), (clicks, refused));
    }

    [Fact]
    public void What_stands_on_a_button_goes_down_with_it()
    {
        var button = Show(new Button("Go"));
        var label = button.All<Label>().Single();
        var before = label.ToScreen(Vector2.Zero).Y;

        // The point has to lie on the button, and the press is held so that the button is down
        // when the label is measured.
        host.Press(333, 187);
        host.NextFrame();

        // Screen Y grows upwards, so moving down by 3 units lowers it by 3 times the step in
        // pixels.
        Assert.Equal(before - 3 * DeviceScreen.SmallestStep, label.ToScreen(Vector2.Zero).Y, 0.01f);
    }

    [Fact]
    public void A_waiting_button_takes_clicks_again_once_the_answer_was_seen()
    {
        var clicks = 0;
        var seen = 0;
        var button = Show(new Button("Join", () => clicks++) { IsBusy = true });
        button.EndBusy(succeeded: true, () => seen++);
        // The wait is already ending, so this second call is ignored and its callback never runs;
        // seen reaches 1, not 2.
        button.EndBusy(succeeded: false, () => seen++);
        host.Run(0.3f);
        host.Tap(button);
        Assert.Equal((0, 0), (clicks, seen));

        // At 0.3 s the result is still on show and the tap is swallowed; at 1 s in total the
        // callback has run and taps count again.
        host.Run(0.7f);
        host.Tap(button);
        Assert.Equal((1, 1), (clicks, seen));

        button.IsBusy = true;
        button.Destroy();
        host.Run(0.1f);
        // On a destroyed button the callback must not run, so seen keeps its earlier value of 1.
        button.EndBusy(succeeded: true, () => seen++);
        host.Run(1);
        Assert.Equal(1, seen);
    }

    [Theory]
    [InlineData(OnStoppedBehaviour.Hide, false, false)]
    [InlineData(OnStoppedBehaviour.ShowIndicator, true, true)]
    [InlineData(OnStoppedBehaviour.Reset, true, false)]
    public void A_wait_can_leave_the_button_hidden_ticked_or_as_it_was(OnStoppedBehaviour behaviour, bool isThere, bool isBusy)
    {
        var isSeen = false;
        var button = Show(new Button("Take") { IsBusy = true });

        // The longer pause delays the callback: it has not run after 1 s but has after 1.6 s. Only
        // then is the behaviour checked, where Hide deactivates the button and ShowIndicator keeps
        // it busy.
        button.EndBusy(succeeded: true, () => isSeen = true, behaviour, pauseTime: 0.5f);
        host.Run(1);
        Assert.False(isSeen);
        host.Run(0.6f);

        Assert.Equal((true, isThere, isBusy), (isSeen, button.Active, button.IsBusy));
    }

    [Fact]
    public void An_inverse_switch_looks_on_while_it_is_off()
    {
        var changes = new List<bool>();
        var mute = Show(new Switch { IsInverse = true, IsOn = true });
        mute.Changed += changes.Add;
        Assert.True(mute.Shows(Texts.SwitchOff));

        host.Tap(mute);

        Assert.True(mute.Shows(Texts.SwitchOn));
        // The event carries the real value of IsOn, which went from true to false, and not the
        // inverted one that is displayed.
        Assert.Equal([false], changes);
    }

    /// <summary>
    /// The first text can wrap at its spaces; the second is one long word without a place to break.
    /// </summary>
    [Theory]
    [InlineData("Go to the next castle")]
    [InlineData("Donaudampfschifffahrtsgesellschaftskapitän")]
    public void Words_stay_on_their_button(string words)
    {
        var button = Show(new Button(words) { Icon = Sprites.Icons.Cart, Width = 120 });

        using var picture = host.Picture();

        var background = picture.GetPixel(0, 0);
        // The button's right edge as a pixel column. Every pixel from there on must have the
        // colour of the corner, so text that spills over to the right is caught.
        var edge = (int)MathF.Round(button.ToScreen(new Vector2(button.Width, 0)).X);
        for (var y = 0; y < picture.Height; y++)
            for (var x = edge; x < picture.Width; x++)
                Assert.Equal(background, picture.GetPixel(x, y));
    }

    private T Show<T>(T widget) where T : Widget
    {
        host.Show(new Canvas { Children = [widget] });
        return widget;
    }
}
