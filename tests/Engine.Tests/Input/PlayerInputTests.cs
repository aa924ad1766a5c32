/*
 * Checks how presses, drags, double clicks, keys and pinches find their receivers. Each test
 * builds a small scene with Show, plays the player through the headless host, and compares the
 * shared list of told events, in order, with what it expects. Listener writes down each event it
 * gets, Button writes its name when it is clicked, and Photo records pinches in a list of its own.
 * Many tests depend on how much game time passes between two taps, so the calls to Run are part of
 * what is tested.
 */
namespace Tarrowind.Engine.Tests.Input;

public class PlayerInputTests
{
    private readonly HeadlessHost host = new(new Library("none", 2));
    private readonly List<string> told = [];

    [Fact]
    public void A_drag_that_begins_on_a_button_moves_what_it_lies_in_and_clicks_nothing()
    {
        Show(new Listener(told, "list") { Drags = true, Children = [new Listener(told, "button")] });

        host.Press(50, 50);
        // A move of 2 is too short to begin a drag. The next one, 10 from the start, gives both
        // "began" and "dragged"; had the drag begun here, there would be a second "dragged".
        host.MoveTo(52, 50);
        host.MoveTo(60, 50);
        host.Release(60, 50);

        // The button is released as soon as the list takes over, and without a click.
        Assert.Equal(["button pressed", "button released", "list began", "list dragged", "list ended"], told);
    }

    [Fact]
    public void What_takes_presses_and_drags_gets_the_click_before_the_end_of_its_drag()
    {
        Show(new Listener(told, "card") { Drags = true });

        host.Press(50, 50);
        host.MoveTo(60, 50);
        host.Release(60, 50);

        // Here the drag takes the press away from nobody else, so the card keeps it and is clicked
        // at the end.
        Assert.Equal(["card pressed", "card began", "card dragged", "card released", "card clicked", "card ended"], told);
    }

    [Fact]
    public void A_drag_moves_the_one_of_two_nested_lists_that_scrolls_in_its_direction()
    {
        var row = new Listener(told, "row") { Drags = true, Along = Vector2.UnitX };
        Show(new Listener(told, "column") { Drags = true, Along = Vector2.UnitY, Children = [row] });

        // The pull is (4, 30), mostly along the axis of the column, although the row lies on top.
        host.Drag(new(50, 50), new(54, 80));

        Assert.Contains("column began", told);
        Assert.DoesNotContain("row began", told);
    }

    [Theory]
    [InlineData("is clipped away", false)]
    [InlineData("lies in a group that lets input through", false)]
    [InlineData("lies beside its shape", false)]
    [InlineData("is hidden", false)]
    [InlineData("is disabled", true)]
    [InlineData("is invisible", true)]
    public void A_tap_goes_on_to_what_lies_below_when_the_thing_above(string circumstance, bool isCaught)
    {
        var above = new Listener(told, "above");
        var group = new Widget { Anchor = Anchor.Fill, Children = [above] };
        // The group comes later and therefore lies above. Both listeners fill the same square, so
        // the tap would reach "above" if nothing was changed.
        Show(new Listener(told, "below"), group);
        switch (circumstance)
        {
            case "is clipped away":
                group.Clips = true;
                group.SizeDelta = new(-80, -80);
                break;
            case "lies in a group that lets input through":
                group.IsHitTestVisible = false;
                break;
            case "lies beside its shape":
                // The tap is at x = 20, outside this shape but inside the rectangle of the widget.
                above.HitShape = point => point.X > 50;
                break;
            case "is hidden":
                group.Active = false;
                break;
            case "is disabled":
                group.Interactable = false;
                break;
            case "is invisible":
                group.Alpha = 0;
                break;
        }

        host.NextFrame();
        host.Tap(20, 20);

        // The last entry is enough, as a click comes after its press and release. What is disabled
        // or invisible still catches the tap and shields what is below.
        Assert.Equal(isCaught ? "above clicked" : "below clicked", told[^1]);
    }

    [Theory]
    [InlineData("pressed")]
    [InlineData("began")]
    [InlineData("released")]
    [InlineData("clicked")]
    [InlineData("ended")]
    public void Whoever_destroys_or_moves_things_in_the_middle_of_an_event_harms_nobody(string moment)
    {
        var shelf = new Widget();
        var list = new Listener(told, "list") { Drags = true };
        var button = new Listener(told, "button");
        list.Add(button);
        Show(list, shelf, new Listener(told, "bystander") { Anchor = Anchor.BottomLeft, Size = new(10, 10) });
        // In a drag that starts on the button, "pressed" and "released" reach the button, while
        // "began" and "ended" reach the list. Both handlers are attached, so each moment strikes
        // whichever of the two hears it.
        list.Happened += news =>
        {
            if (news == moment)
                list.Destroy();
        };
        button.Happened += news =>
        {
            if (news == moment)
                shelf.Add(button);
        };

        host.Drag(new(50, 50), new(80, 50));
        // A drag gives the button no click, so the moment "clicked" needs this tap.
        host.Tap(50, 50);
        host.Tap(5, 5);

        // What the list and the button tell after the upheaval is left open. It counts that the
        // input still works for somebody else.
        Assert.Equal(["bystander pressed", "bystander released", "bystander clicked"], told[^3..]);
    }

    [Fact]
    public void The_back_key_asks_the_screen_in_front_first_and_goes_on_until_one_has_a_use_for_it()
    {
        // The answer tells whether the screen has used the key; false passes it on to the next one
        // behind.
        SceneObject Screen(string name, bool answer) =>
            new() { Components = [new BackKey(() => { told.Add(name); return answer; })] };
        var city = Screen("city", true);
        var shop = Screen("shop", true);
        var tip = Screen("tip", false);
        Show(city, shop, tip);

        host.PressKey(Key.Escape);
        shop.Active = false;
        // Showing the city again doesn't bring it to the front.
        city.Active = false;
        city.Active = true;
        host.PressKey(Key.Escape);

        // First the tip declines and the shop takes the key, so the city isn't asked. With the
        // shop hidden the tip declines again and the city is next. Had showing the city brought it
        // to the front, the tip would be missing the second time.
        Assert.Equal(["tip", "shop", "tip", "city"], told);
    }

    [Theory]
    [InlineData(0.1f, 0, false)]
    [InlineData(0.3f, 0, false)]
    [InlineData(0.6f, 0, false)]
    [InlineData(0.6f, 0.5f, false)]
    [InlineData(0.8f, 0.6f, false)]
    [InlineData(0.8f, 0, true)]
    [InlineData(0.9f, 0.5f, true)]
    public void A_double_click_never_clicks_what_its_first_half_has_brought_there(float seconds, float waited, bool isMeant)
    {
        var page = Button("page", 0);
        page.Active = false;
        Show(Button("open", 0), page);

        host.Tap(10, 10);
        // The page appears this long after the first tap, and the second tap comes at the full
        // number of seconds. Both spans count: 0.6 s after the first tap is too early even for a
        // page that was there all the time, and at 0.8 s a page that came 0.2 s ago still isn't
        // clicked.
        host.Run(waited);
        page.Active = true;
        host.Run(seconds - waited);
        host.Tap(11, 10);

        // A tap that comes too early is lost altogether: it doesn't go to the button below either.
        Assert.Equal(isMeant ? ["open", "page"] : ["open"], told);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void A_double_click_that_closes_a_page_neither_clicks_what_is_behind_it_nor_changes_the_focus(int pointer)
    {
        var field = new TextField { Anchor = Anchor.TopLeft, Size = new(20, 20) };
        // Declared first because the action of the page refers to the page itself.
        Clickable page = null!;
        page = Button("page", 0, () =>
        {
            page.Destroy();
            field.Edit();
        });
        Show(Button("below", 0), field, page);

        // The first click closes the page and starts editing the field. The other three hit the
        // place where the page was, and must neither click the button below nor take the focus
        // away.
        for (var click = 0; click < 4; click++)
            Click();
        Assert.Equal(["page"], told);
        Assert.True(field.IsEdited);

        // After this pause a click counts again, and it also ends the editing.
        host.Run(0.8f);
        Click();
        Assert.Equal(["page", "below"], told);
        Assert.False(field.IsEdited);

        void Click()
        {
            host.Press(10, 10, pointer);
            host.NextFrame();
            host.Release(10, 10, pointer);
            host.NextFrame();
        }
    }

    [Fact]
    public void Quick_clicks_on_one_button_or_its_neighbours_all_count()
    {
        Clickable next = null!;
        Show(Button("first", 0, () => next.Active = true), Button("second", 20), next = Button("third", 40));
        // Set only now, because the variable gets its button while the arguments of Show are
        // evaluated.
        next.Active = false;

        foreach (var x in (float[])[10, 10, 10, 30, 30, 50, 10, 50])
            host.Tap(x, 10);

        // The buttons cover 0 to 20, 20 to 40 and 40 to 60. The third appears with the first
        // click, but 40 units away from it, and gets its clicks without any wait.
        Assert.Equal(["first", "first", "first", "second", "second", "third", "first", "third"], told);
    }

    /// <param name="isQuick">Makes no difference here: the previous press hit another widget, which isn't quick.</param>
    [Theory]
    [InlineData(false, 0.1f, false)]
    [InlineData(false, 0.4f, true)]
    [InlineData(true, 0.1f, false)]
    [InlineData(true, 0.4f, true)]
    public void What_comes_by_itself_under_a_resting_pointer_is_not_pressed_before_it_can_be_seen(
        bool isQuick, float seconds, bool isMeant)
    {
        var comes = new Listener(told, "it") { IsQuick = isQuick, Active = false };
        Show(Button("town", 0), comes);
        host.Tap(10, 10);
        // Puts the tap on the town well into the past, so that what decides is how long the
        // newcomer has been visible.
        host.Run(2);
        told.Clear();

        comes.Active = true;
        host.Run(seconds);
        host.Tap(10, 10);

        Assert.Equal(isMeant, told.Contains("it pressed"));
    }

    /// <summary>As after a battle: the player keeps clicking while the curtain is closed, then a page opens.</summary>
    [Fact]
    public void Impatient_clicks_that_go_on_while_nothing_is_there_miss_what_comes_next()
    {
        Clickable collect = null!;
        var news = Button("news", 0);
        news.Active = false;
        Show(collect = Button("collect", 0, () => collect.Destroy()), news);
        for (var click = 0; click < 6; click++)
            Click();

        // The two clicks that follow come 0.2 s and 0.4 s after the page. In the test above 0.4 s
        // was enough, but there the pointer had rested before; here the clicks have never paused.
        news.Active = true;
        Click();
        Click();
        Assert.Equal(["collect"], told);

        // Together with the wait in Click this makes a pause of 0.7 s.
        host.Run(0.5f);
        Click();
        Assert.Equal(["collect", "news"], told);

        void Click()
        {
            host.Run(0.2f);
            host.Tap(10, 10);
        }
    }

    [Fact]
    public void Quick_taps_take_piled_up_loot_piece_by_piece_but_never_fall_through_a_page()
    {
        Listener Loot(string name)
        {
            var loot = new Listener(told, name) { IsQuick = true };
            // Goes at the first event it hears, which is the press, so no release or click of it
            // is ever told.
            loot.Happened += _ => loot.Destroy();
            return loot;
        }

        Clickable page = null!;
        Show(Loot("c"), Loot("b"), Loot("a"), page = new Clickable(() => page.Destroy()) { Anchor = Anchor.Fill });

        host.Tap(10, 10);
        host.Tap(10, 10);
        // The first tap closes the page and the second hits loot that was hidden until then. Being
        // quick doesn't help there.
        Assert.Empty(told);

        host.Run(1);
        for (var tap = 0; tap < 3; tap++)
            host.Tap(10, 10);
        // The last one shown lies on top, so the pile is taken from "a" down to "c".
        Assert.Equal(["a pressed", "b pressed", "c pressed"], told);
    }

    [Fact]
    public void Keys_press_nothing_that_has_been_covered_since_it_got_the_focus()
    {
        // Has to be a hit target, or it wouldn't cover the button below.
        var question = new Widget { Anchor = Anchor.Fill, IsHitTarget = true, Active = false };
        Show(new Clickable(() => told.Add("battle")) { Anchor = Anchor.Fill }, question);

        host.PressKey(Key.Tab);
        host.PressKey(Key.Enter);
        question.Active = true;
        host.NextFrame();
        host.PressKey(Key.Enter);
        question.Active = false;
        host.PressKey(Key.Space);

        // The Enter in the middle is lost while the question covers the button. The focus stays
        // where it was, so Space works again once the question is gone.
        Assert.Equal(["battle", "battle"], told);
    }

    [Fact]
    public void Two_fingers_on_a_picture_pinch_it_and_so_does_the_wheel_with_control()
    {
        var photo = new Photo();
        Show(photo);

        host.Press(20, 50, pointer: 1);
        host.Press(60, 50, pointer: 2);
        host.MoveTo(80, 50, pointer: 2);
        host.Release(80, 50, pointer: 2);
        host.MoveTo(10, 50, pointer: 1);
        host.Release(10, 50, pointer: 1);
        host.Stage.Input.Wheel(new(100, 100), new(0, 1), pinches: true);

        // The fingers move from 40 to 60 units apart, and 20 units are 40 pixels at two pixels to
        // a unit. Lifting one finger ends the pinch, so the other one's last move adds nothing.
        // The wheel makes a whole pinch of its own: begin, a change of 50, end.
        Assert.Equal([0, 40, 0, 0, 50, 0], photo.Changes);
    }

    /// <summary>
    /// The name is noted before the extra action runs, so the click is on record even if that
    /// action destroys the button.
    /// </summary>
    private Clickable Button(string name, float x, Action? clicked = null) => new(() =>
    {
        told.Add(name);
        clicked?.Invoke();
    })
    {
        Anchor = Anchor.BottomLeft, Position = new(x, 0), Size = new(20, 20),
    };

    /// <summary>
    /// Puts the children into a square of 100 x 100 in the bottom left corner, so positions from 0
    /// to 100 in the tests lie inside it. Later children lie above earlier ones.
    /// </summary>
    private void Show(params SceneObject[] children) =>
        host.Show(new Canvas
        {
            Children = [new Widget { Anchor = Anchor.BottomLeft, Size = new(100, 100), Children = children }],
        });

    /// <summary>Fills its parent and records the events that it gets.</summary>
    private sealed class Listener : Widget, IPressHandler, IDragHandler
    {
        private readonly List<string> told;

        public Listener(List<string> told, string name)
        {
            this.told = told;
            Name = name;
            Anchor = Anchor.Fill;
            IsHitTarget = true;
        }

        public event Action<string>? Happened;

        public bool Drags { get; init; }

        public Vector2? Along { get; init; }

        public bool IsQuick { get; init; }

        /// <summary>
        /// Without an axis the product is the length of the pull: (3, 4) gives 5. A pull of zero
        /// can't be normalised and gives NaN, for which the comparison is false, so it never begins
        /// a drag.
        /// </summary>
        public bool Follows(Vector2 pull) => Drags && MathF.Abs(Vector2.Dot(pull, Along ?? Vector2.Normalize(pull))) >= 1;

        public void Pressed(PointerEvent pointer) => Tell("pressed");

        public void Released(PointerEvent pointer) => Tell("released");

        public void Clicked(PointerEvent pointer) => Tell("clicked");

        public void DragBegan(PointerEvent pointer) => Tell("began");

        public void Dragged(PointerEvent pointer) => Tell("dragged");

        public void DragEnded(PointerEvent pointer) => Tell("ended");

        private void Tell(string news)
        {
            // Noted before the handlers run, since they may destroy or move this very widget.
            told.Add($"{Name} {news}");
            Happened?.Invoke(news);
        }
    }

    private sealed class Photo : Widget, IPinchHandler
    {
        public Photo()
        {
            Anchor = Anchor.Fill;
            IsHitTarget = true;
        }

        public List<float> Changes { get; } = [];

        public void PinchBegan(Pinch pinch) => Changes.Add(pinch.Change);

        public void Pinched(Pinch pinch) => Changes.Add(pinch.Change);

        public void PinchEnded(Pinch pinch) => Changes.Add(pinch.Change);
    }
}
