/*
 * Checks a scrolling list that has widgets just for the items near its view, over a model of up to
 * 10,000 numbers. The field data is that model: the item callbacks read it by index, so a test
 * changes data first and then tells the list through Insert, Remove, Refresh or Count. Show opens
 * a plain list and OpenShop one with buttons. InSight reads which items are visible and where, and
 * AssertFilled compares that with data.
 */
namespace Tarrowind.Engine.Tests.Interface;

public class LongListTests
{
    private readonly HeadlessHost host = new(new Library("none", 2));
    private readonly List<int> data = [.. Enumerable.Range(0, 10_000)];
    /// <summary>
    /// Two kinds of different length, so that the list cannot work out positions by multiplying an
    /// index.
    /// </summary>
    private readonly ItemKind<Item> small, large;
    /// <summary>
    /// Counts the widgets that Make has created, by which tests see whether widgets are used again.
    /// </summary>
    private int made;
    /// <summary>
    /// Read by Make whenever the list needs a widget, so Show has to set it before the list exists.
    /// </summary>
    private bool isSideways;

    public LongListTests()
    {
        small = new(() => Make(18), (item, index) => item.Show(data[index]));
        large = new(() => Make(33.3f), (item, index) => item.Show(data[index]));
    }

    [Theory]
    [InlineData(ListDirection.Down)]
    [InlineData(ListDirection.Right)]
    [InlineData(ListDirection.Up)]
    public void Wherever_the_player_jumps_the_right_items_fill_the_view_without_gap(ListDirection direction)
    {
        var list = Show(direction);
        // The fixed seed repeats the same jumps in each run, so a failure can be reproduced.
        var chance = new Random(7);
        for (var jump = 0; jump < 200; jump++)
        {
            switch (jump % 4)
            {
                // The four ways to move take turns, so each one starts from wherever the previous
                // one left the list, perhaps still in motion.
                case 0:
                    var goal = chance.Next(data.Count);
                    list.GoTo(goal);
                    host.NextFrame();
                    Assert.Contains(goal, InSight(list).Select(item => item.Value));
                    break;
                case 1:
                    list.Part = new(chance.NextSingle(), chance.NextSingle());
                    break;
                case 2:
                    list.Velocity = new(chance.Next(-9000, 9000), chance.Next(-9000, 9000));
                    break;
                case 3:
                    host.Stage.Input.Wheel(new(100, 100), new(0, chance.Next(-9, 9)));
                    break;
            }

            host.Run(0.05f);
            AssertFilled(list);
        }

        // Thousands of items lie along the way, yet at most 40 widgets may be made: those that
        // leave the view must serve again.
        Assert.InRange(made, 1, 40);
    }

    [Fact]
    public void What_comes_and_goes_elsewhere_leaves_the_players_place_alone()
    {
        var list = Show(ListDirection.Down);
        list.GoTo(5000);
        // The extra 7 takes the view off an item's edge, so the place to be kept is not a round
        // one.
        list.Scrolled += 7;
        host.Run(0.1f);
        // The second visible item is followed, so that its neighbour in front, at index - 1, stays
        // in sight as well.
        var (value, place) = InSight(list)[1];
        var chance = new Random(3);

        for (var change = 0; change < 100; change++)
        {
            var index = data.IndexOf(value);
            var count = chance.Next(1, 30);
            if (chance.Next(2) == 0)
            {
                // New items go in at index - 2 or earlier, or right behind the followed item or
                // later, so never between it and the first visible one.
                var at = chance.Next(2) == 0 ? chance.Next(index - 1) : chance.Next(index + 1, data.Count);
                // The numbers are unique, as fewer than 100 are added per change; otherwise
                // IndexOf could find the wrong item.
                data.InsertRange(at, Enumerable.Range(1_000_000 + change * 100, count));
                list.Insert(at, count);
            }
            else
            {
                // At most 29 items go, from index - 32 or earlier, so the last one removed is at
                // index - 4. A hundred changes take fewer than 3,000 items from the 5,000 in
                // front, so the index stays far above 31.
                var at = chance.Next(2) == 0 ? chance.Next(index - 31) : chance.Next(index + 1, data.Count - count);
                data.RemoveRange(at, count);
                list.Remove(at, count);
            }

            host.NextFrame();
            AssertFilled(list);
            Assert.Equal(place, InSight(list).Single(item => item.Value == value).Place, 0.6f);
        }
    }

    [Fact]
    public void On_the_way_back_items_of_unknown_sizes_come_in_without_a_jolt()
    {
        var list = Show(ListDirection.Down);
        // The jump skips the items in between, so those before the goal have never been measured
        // when the list scrolls back to them.
        list.GoTo(5000);
        host.NextFrame();

        for (var step = 0; step < 100; step++)
        {
            var (value, place) = InSight(list)[0];
            // Every other step is long: it brings in several items at once, and leaves the first visible item just in sight.
            var way = step % 2 == 0 ? 8 : 97;
            list.Scrolled -= way;
            host.NextFrame();
            // Scrolling back by some way must move a visible item by just that way, even if the
            // items that come in turn out longer or shorter than assumed.
            Assert.Equal(place + way, InSight(list).Single(item => item.Value == value).Place, 0.6f);
            AssertFilled(list);
        }
    }

    [Fact]
    public void Items_may_come_at_the_start_in_the_frame_in_which_those_in_sight_went()
    {
        var list = Show(ListDirection.Down);
        list.GoTo(50);
        host.NextFrame();

        // Items 45 to 64 include all that were in sight. Both changes reach the list before a
        // single frame, so it has to find its place again without any visible item to hold on to,
        // while the indices also shift by one.
        data.RemoveRange(45, 20);
        list.Remove(45, 20);
        data.Insert(0, 777);
        list.Insert(0);
        host.NextFrame();

        AssertFilled(list);
        // The items after the removed ones were never measured, so the position is only about right.
        Assert.InRange(InSight(list)[0].Value, 65, 66);
    }

    [Theory]
    [InlineData("scrolled")]
    [InlineData("sent to an item")]
    [InlineData("gliding")]
    public void A_new_list_begins_at_its_top_though_the_old_one_was(string moved)
    {
        var list = Show(ListDirection.Down);
        list.Scrolled = 515;
        host.NextFrame();
        if (moved != "scrolled")
            list.GoTo(60, smoothly: moved == "gliding");

        // No frame runs between emptying and refilling. The old position of 515 and a waiting or
        // gliding move to item 60 must both be dropped, although the new list has an item 60 too.
        list.Count = 0;
        list.Count = 100;
        // A second is long enough to reveal a glide that was not stopped.
        host.Run(1);

        var (value, place) = InSight(list)[0];
        Assert.Equal(0, value);
        Assert.Equal(0, place, 0.01f);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_goal_that_is_not_in_the_list_does_no_harm(bool smoothly)
    {
        var list = Show(ListDirection.Down);
        list.Scrolled = 200;
        host.NextFrame();
        var before = InSight(list);

        // Goals before the start and past the end must leave the list exactly where it was.
        list.GoTo(-1, smoothly);
        list.GoTo(data.Count + 2, smoothly);
        host.Run(1);
        Assert.Equal(before, InSight(list));

        // This goal is valid when it is set, but only 40 items are left before the next frame, so
        // the list has to come to rest at its new last item.
        list.GoTo(5000, smoothly);
        data.RemoveRange(40, data.Count - 40);
        list.Count = data.Count;
        host.Run(2);
        Assert.Equal(data[^1], InSight(list)[^1].Value);
    }

    [Fact]
    public void An_item_that_grows_pushes_the_following_ones()
    {
        var list = Show(ListDirection.Down);

        list.All<Item>().Single(item => item.Value == 1).Height += 20;
        host.NextFrame();

        // Item 0 is 33.3 long, so item 1 starts at 35.3 after the spacing of 2. Grown from 18 to
        // 38, it puts item 2 at 75.3, and item 3 follows 20 later.
        Assert.Equal([0, 35.3f, 75.3f, 95.3f], InSight(list).Select(item => MathF.Round(item.Place, 2)));
    }

    [Fact]
    public void Padding_keeps_the_items_off_all_edges()
    {
        var list = Show(ListDirection.Down);
        list.Padding = new(Left: 1, Top: 4, Right: 2, Bottom: 6);
        host.NextFrame();
        Assert.Equal((0, 4), InSight(list)[0]);
        var item = list.All<Item>().First();
        Assert.Equal(1, list.FromScreen(item.ToScreen(Vector2.Zero)).X);

        list.GoTo(data.Count - 1);
        host.NextFrame();
        var (value, place) = InSight(list)[^1];
        Assert.Equal(data[^1], value);
        // The last item ends 6 before the edge of the view, which is 100 high, hence 94.
        Assert.Equal(94, place + list.All<Item>().Last().Height, 0.3f);
    }

    [Fact]
    public void A_new_message_slides_in_at_the_bottom_of_a_chat()
    {
        data.RemoveRange(20, data.Count - 20);
        var chat = Show(ListDirection.Up);

        data.Insert(0, 777);
        chat.Insert(0);
        host.NextFrame();
        // In a list that runs upwards index 0 is at the bottom. The insertion keeps the visible
        // items in place, so the new one waits out of sight until GoTo fetches it.
        Assert.DoesNotContain(777, InSight(chat).Select(item => item.Value));

        chat.GoTo(0, smoothly: true);
        host.Run(0.5f);
        Assert.Equal((777, 0), InSight(chat)[0]);
    }

    [Theory]
    [InlineData("news of the items in sight", 102)]
    [InlineData("more items behind them", 2)]
    [InlineData("other room at the ends", 2)]
    public void A_press_on_an_item_survives_all_changes_that_leave_the_item_in_its_place(string change, int expected)
    {
        var (shop, bought) = OpenShop();

        host.Press(333, 187);
        switch (change)
        {
            case "news of the items in sight":
                // Items 101 and 102 equal 1 and 2 modulo 100, so the list takes them for the same
                // items with news and the press stays valid. The button reads its item at the
                // click, hence 102 and not 2.
                data[1] = 101;
                data[2] = 102;
                shop.Refresh();
                break;
            case "more items behind them":
                shop.Count++;
                break;
            case "other room at the ends":
                // Moves the items down by 5. The third button is 20 high and was pressed in the
                // middle, so the pointer is still on it.
                shop.Padding = new(Left: 0, Top: 5, Right: 0, Bottom: 40);
                break;
        }

        host.NextFrame();
        host.Release(333, 187);

        Assert.Equal([expected], bought);
        // The first button's upper edge must be as far from the top of the list as the padding
        // says, which shows that the change did take effect during the press.
        Assert.Equal(shop.Padding.Top, shop.Height - shop.FromScreen(shop.All<Buy>().First().ToScreen(new(0, 20))).Y, 0.01f);
    }

    [Theory]
    [InlineData(0, -1, false)]
    [InlineData(0, 0.1f, false)]
    [InlineData(1, 0.1f, false)]
    [InlineData(0, 0.4f, true)]
    [InlineData(1, 0.4f, true)]
    public void Nobody_buys_an_item_that_has_only_just_taken_the_place_of_another(int pointer, float pressedAfter, bool isMeant)
    {
        var (shop, bought) = OpenShop();
        host.MoveTo(333, 187);
        host.Run(1);

        // A negative time means that the button is already held when its item changes; the release
        // must then buy nothing.
        if (pressedAfter < 0)
            host.Press(333, 187, pointer);
        // Pushes item 1 to the third place, under the pointer. Only Refresh is called, so the list
        // has to notice by comparing items that the buttons now stand for others.
        data.Insert(0, 77);
        shop.Refresh();
        host.Run(MathF.Max(pressedAfter, 0.1f));
        if (pressedAfter > 0)
            host.Press(333, 187, pointer);
        host.Release(333, 187, pointer);

        // A press 0.1 seconds after the change comes too early to be meant, one after 0.4 seconds
        // counts.
        Assert.Equal(isMeant ? [1] : [], bought);
    }

    [Theory]
    [InlineData("an item", 333, 187, 227)]
    [InlineData("the scroll bar", 380, 227, 187)]
    public void Items_that_have_just_come_are_scrolled_at_once(string by, float x, float from, float to)
    {
        var (shop, bought) = OpenShop();
        shop.Add(new ScrollBar(new Widget()) { Width = 10 });
        host.NextFrame();

        data.Insert(0, 77);
        shop.Refresh();
        // The two ways are opposite: an item is dragged up to move on in the list, the scroll bar
        // is dragged down. The delay that protects against a purchase must not hold up either of
        // them.
        host.Drag(new(x, from), new(x, to));

        Assert.Empty(bought);
        Assert.True(shop.Scrolled > 30, $"By {by} the list came to {shop.Scrolled}.");
    }

    [Fact]
    public void An_item_can_be_made_ready_before_it_is_in_sight_until_the_list_is_scrolled()
    {
        // A short list keeps the loop at the end small, which adds items until ForceAddNext
        // returns false at the last one.
        data.RemoveRange(20, data.Count - 20);
        var list = Show(ListDirection.Down);
        var last = list.All<Item>().Last().Value;

        Assert.True(list.ForceAddNext());
        Assert.True(list.ForceAddNext());
        host.Run(0.1f);
        // The two extra items are beyond the view, yet stay for as long as the list does not move;
        // the smallest scroll gives them up.
        Assert.Equal(last + 2, list.All<Item>().Last().Value);

        list.Scrolled += 1;
        host.NextFrame();
        Assert.Equal(last, list.All<Item>().Last().Value);
        while (list.ForceAddNext()) { }
        Assert.Equal(data[^1], list.All<Item>().Last().Value);
    }

    [Theory]
    [InlineData(ListDirection.Down)]
    [InlineData(ListDirection.Right)]
    public void A_widget_that_was_returned_shows_one_other_item_and_its_place_stays_empty(ListDirection direction)
    {
        var list = Show(direction);
        var before = InSight(list);
        var gone = list.All<Item>().ElementAt(1);
        var widgets = made;

        list.ForceReturnItem(gone);
        // Returning the same widget again must change nothing. If it were kept twice, it could be
        // handed out for two items.
        list.ForceReturnItem(gone);
        host.NextFrame();
        Assert.Equal(before.Where(item => item.Value != 1), InSight(list));

        while (list.All<Item>().Last().Value < 9)
            list.ForceAddNext();
        Assert.Equal([0, 2, 3, 4, 5, 6, 7, 8, 9], list.All<Item>().Select(item => item.Value));
        // Items 0 to 3 were there already, so 4 to 9 need six widgets. One of them is the returned
        // one, which leaves five to be made.
        Assert.Equal(6 - 1, made - widgets);

        // Refresh brings item 1 back into the gap that it left.
        list.Refresh();
        host.NextFrame();
        AssertFilled(list);
    }

    [Fact]
    public void Scrolling_through_items_that_exist_allocates_nothing()
    {
        var list = Show(ListDirection.Down);

        Assert.Equal(0, Heap.LeftBy(() =>
        {
            // The action sets its own starting point, so it does the same work however often it is
            // run.
            list.Scrolled = 0;
            list.Velocity = new(0, 6000);
            for (var frame = 0; frame < 30; frame++)
                host.NextFrame();
        }));
        // Makes sure that the list really moved, as a list at rest would pass the check for
        // allocations too.
        Assert.True(list.Scrolled > 1000);
    }

    [Fact]
    public void A_bad_item_is_reported_and_the_others_are_shown()
    {
        var forgiving = new HeadlessHost(new Library("none", 2)) { IsForgiving = true };
        var errors = new List<string>();
        // The same error may be reported more than once, so the check below looks at distinct
        // messages.
        forgiving.Stage.Failed += error => errors.Add(error.Message);
        var list = new LongList(index => index == 1 ? throw new InvalidDataException("Item 1 is broken.") : small)
        {
            Count = 3,
            Size = new(100, 200),
        };

        forgiving.Show(new Canvas { Children = [list] });

        Assert.Equal(["Item 1 is broken."], errors.Distinct());
        Assert.Equal([0, 2], list.All<Item>().Select(item => item.Value));
    }

    /// <summary>Opens a list whose third button is in the middle of the screen. Item 102 counts as item 2 with changes.</summary>
    private (LongList Shop, List<int> Bought) OpenShop()
    {
        var bought = new List<int>();
        // The last callback decides whether a button still stands for the same item. With 77 where
        // 0 was it answers no, with 102 in place of 2 it answers yes.
        var buy = new ItemKind<Buy>(() => new Buy(bought), (button, index) => button.Item = data[index],
            (button, index) => button.Item % 100 == data[index] % 100);
        var shop = new LongList(buy) { Size = new(100, 100), Count = 50 };
        host.Show(new Canvas { Children = [shop] });
        return (shop, bought);
    }

    private LongList Show(ListDirection direction)
    {
        // Has to come first, because the list may call Make as soon as it is shown.
        isSideways = direction == ListDirection.Right;
        // The value picks the kind, not the index, so an item keeps its length when others are
        // inserted or removed before it.
        var list = new LongList(index => data[index] % 3 == 0 ? large : small, direction)
        {
            Anchor = Anchor.BottomLeft,
            Size = new(100, 100),
            Spacing = 2,
            Count = data.Count,
        };
        host.Show(new Canvas { Children = [list] });
        AssertFilled(list);
        return list;
    }

    /// <summary>
    /// The length goes along the direction in which the list scrolls.
    /// </summary>
    private Item Make(float length)
    {
        made++;
        return isSideways ? new Item { Width = length } : new Item { Height = length };
    }

    /// <summary>The visible items in order, each with its distance from the start of the view.</summary>
    private static List<(int Value, float Place)> InSight(LongList list)
    {
        // Picks the component of a Vector2 along the list: 0 is X, 1 is Y.
        var axis = list.Direction == ListDirection.Right ? 0 : 1;
        // Coordinates run upwards, so for a list that runs down the place is turned round: an item
        // 33.3 high whose lower edge is at 66.7 in a view of 100 is at place 0. An item with 0.1
        // or less in sight does not count, which keeps rounding from deciding.
        return
        [
            .. from item in list.All<Item>()
            let corner = list.FromScreen(item.ToScreen(Vector2.Zero))
            let place = list.Direction == ListDirection.Down ? list.Height - corner.Y - item.Height : corner[axis]
            where place + item.Size[axis] > 0.1f && place < list.Size[axis] - 0.1f
            orderby place
            select (item.Value, place),
        ];
    }

    /// <summary>
    /// Needs at least one visible item and relies on IndexOf finding the first item shown. Both the
    /// widgets that exist and the visible ones must be an unbroken run of data.
    /// </summary>
    private void AssertFilled(LongList list)
    {
        // Drawn in the order of the list, so that an item's shadow always falls on the same neighbour.
        var drawn = list.All<Item>().Select(item => item.Value).ToList();
        Assert.Equal(data.Skip(data.IndexOf(drawn[0])).Take(drawn.Count), drawn);

        var items = InSight(list);
        Assert.Equal(data.Skip(data.IndexOf(items[0].Value)).Take(items.Count), items.Select(item => item.Value));

        // Items are separated by the spacing alone, and no gap at the edges is larger.
        var at = items[0].Place;
        foreach (var (value, place) in items)
        {
            Assert.Equal(at, place, 0.01f);
            // Computes where the next item must begin from the lengths given to the two kinds, so
            // a wrong size is found as well as a wrong place.
            at += (value % 3 == 0 ? 33.3f : 18) + list.Spacing;
        }

        // A moving list may be beyond an end, where a gap is allowed, so the ends are checked only
        // at rest.
        if (list.Velocity == Vector2.Zero)
        {
            Assert.True(items[0].Place < 2.5f, $"A gap before {items[0]}");
            // Here at includes the spacing behind the last item, so that item may end a little
            // over 2 before the edge, as the first one may begin that far behind the other.
            Assert.True(at > 99.5f, $"A gap behind {items[^1]}");
        }
    }

    private sealed class Item : Widget
    {
        public int Value { get; private set; }

        public void Show(int value) => Value = value;
    }

    private sealed class Buy : Clickable
    {
        public Buy(List<int> pressed)
        {
            Height = 20;
            // Reads Item at the time of the click, so a button that was given another item
            // meanwhile reports the new one.
            Clicked += () => pressed.Add(Item);
        }

        public int Item { get; set; }
    }
}
