using System.Numerics;
using Tarrowind.Engine.Hosting;
using Tarrowind.Engine.Interface;

namespace Tarrowind.Engine.Tests.Interface;

public class LongListTests
{
    private readonly HeadlessHost host = new(new Library("none", 2));
    private readonly List<int> data = [.. Enumerable.Range(0, 10_000)];
    private readonly ItemKind<Item> small, large;
    private int made;

    public LongListTests()
    {
        small = new(() => Make(large: false), (item, index) => item.Show(data[index]));
        large = new(() => Make(large: true), (item, index) => item.Show(data[index]));
    }

    [Theory]
    [InlineData(ListDirection.Down)]
    [InlineData(ListDirection.Right)]
    [InlineData(ListDirection.Up)]
    public void Wherever_the_player_jumps_the_right_items_fill_the_view_without_gap(ListDirection direction)
    {
        var list = Show(direction);
        var chance = new Random(7);
        for (var jump = 0; jump < 200; jump++)
        {
            switch (jump % 4)
            {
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

        Assert.InRange(made, 1, 40);
    }

    [Fact]
    public void What_comes_and_goes_elsewhere_leaves_the_players_place_alone()
    {
        var list = Show(ListDirection.Down);
        list.GoTo(5000);
        list.Scrolled += 7;
        host.Run(0.1f);
        var (value, place) = InSight(list)[1];
        var chance = new Random(3);

        for (var change = 0; change < 100; change++)
        {
            var (index, count) = (data.IndexOf(value), chance.Next(1, 30));
            if (chance.Next(2) == 0)
            {
                var at = chance.Next(2) == 0 ? chance.Next(index - 1) : chance.Next(index + 1, data.Count);
                data.InsertRange(at, Enumerable.Range(1_000_000 + change * 100, count));
                list.Insert(at, count);
            }
            else
            {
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
        list.GoTo(5000);
        host.NextFrame();

        for (var step = 0; step < 100; step++)
        {
            var (value, place) = InSight(list)[0];
            list.Scrolled -= 8;
            host.NextFrame();
            Assert.Equal(place + 8, InSight(list).Single(item => item.Value == value).Place, 0.6f);
        }
    }

    [Fact]
    public void An_item_that_grows_pushes_the_following_ones()
    {
        var list = Show(ListDirection.Down);

        var opened = list.All<Item>().Single(item => item.Value == 1);
        opened.Height = 90;
        host.NextFrame();

        AssertFilled(list);
        Assert.Equal(2, InSight(list).Count);
    }

    [Fact]
    public void A_new_message_slides_in_at_the_bottom_of_a_chat()
    {
        data.RemoveRange(20, data.Count - 20);
        var chat = Show(ListDirection.Up);

        data.Insert(0, 777);
        chat.Insert(0);
        host.NextFrame();
        Assert.DoesNotContain(777, InSight(chat).Select(item => item.Value));

        chat.GoTo(0, smoothly: true);
        host.Run(0.5f);
        Assert.Equal((777, 0), InSight(chat)[0]);
    }

    [Fact]
    public void Scrolling_through_items_that_exist_allocates_nothing()
    {
        var list = Show(ListDirection.Down);
        list.Velocity = new(0, 6000);
        host.Run(2);
        list.GoTo(0);
        host.NextFrame();
        list.Velocity = new(0, 6000);

        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var frame = 0; frame < 60; frame++)
        {
            host.Stage.Frame(0.016f);
            host.Stage.EndFrame();
        }

        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        Assert.True(list.Scrolled > 1000);
    }

    [Fact]
    public void A_bad_item_is_reported_and_the_others_are_shown()
    {
        var forgiving = new HeadlessHost(new Library("none", 2)) { IsForgiving = true };
        var errors = new List<string>();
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

    private LongList Show(ListDirection direction)
    {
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

    private Item Make(bool large)
    {
        made++;
        return new Item { Size = large ? new(33.3f, 33.3f) : new(18, 18) };
    }

    /// <summary>The values in order, and how far each is from the start of the view.</summary>
    private static List<(int Value, float Place)> InSight(LongList list) =>
    [
        .. list.All<Item>().Select(item =>
        {
            var corner = list.FromScreen(item.ToScreen(Vector2.Zero));
            return (item.Value, Place: list.Direction switch
            {
                ListDirection.Down => list.Height - corner.Y - item.Height,
                ListDirection.Right => corner.X,
                _ => corner.Y,
            });
        }).OrderBy(item => item.Place),
    ];

    private void AssertFilled(LongList list)
    {
        var items = InSight(list);
        var first = data.IndexOf(items[0].Value);
        Assert.Equal(data[first..(first + items.Count)], items.Select(item => item.Value));
        Assert.Equal(items.Select(item => item.Value), list.All<Item>().Select(item => item.Value));

        var isAtRest = list.Velocity == Vector2.Zero;
        for (var i = 0; i < items.Count; i++)
        {
            var length = list.All<Item>().Single(item => item.Value == items[i].Value).Size[list.Direction == ListDirection.Right ? 0 : 1];
            var next = i + 1 < items.Count ? items[i + 1].Place : 100;
            if (i + 1 < items.Count)
                Assert.Equal(items[i].Place + length + 2, next, 0.01f);
            else if (isAtRest)
                Assert.True(items[i].Place + length + 2 >= 99.5f, $"A gap behind {items[i]}");
        }

        if (isAtRest)
            Assert.True(items[0].Place <= 0.5f, $"A gap before {items[0]}");
    }

    private sealed class Item : Widget
    {
        public int Value { get; private set; }

        public void Show(int value) => Value = value;
    }
}
