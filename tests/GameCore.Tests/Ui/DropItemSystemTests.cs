/*
 * Follows dropped items on their flight to counters, with time moved on by the host's Run. The
 * constructor puts a scene with a view builder on the canvas; tests then add counters through
 * Counter, drop items through the shared system, and count views in flight and deliveries. Drop,
 * Receiver and Builder agree on the tag "test", and a drop's kind decides which receiver takes it.
 */
using Tarrowind.GameCore.Features.DropItemSystem.Fx;

namespace Tarrowind.GameCore.Tests.Ui;

public class DropItemSystemTests
{
    private readonly TestInterface game = new();
    private readonly Widget scene = new() { Anchor = Anchor.Fill };

    public DropItemSystemTests()
    {
        game.Canvas.Add(scene);
        scene.AddComponent(new Builder());
    }

    /// <summary>
    /// Looked up on each use from the static KRGC, which the TestInterface field has initialized by
    /// then.
    /// </summary>
    private static DropItemSystem System => KRGC.Features.DropItemSystem()!;

    private int InFlight => game.Canvas.All<DropItemView>().Count();

    [Fact]
    public void Coins_arrive_one_by_one_and_the_counter_pulses_with_each()
    {
        var (counter, arrived) = Counter("coin");
        System.DropItem(new Drop("coin", 10));

        // Checkpoints add up: nothing has arrived after 2 s, one coin after 2.15 s, and all ten
        // after 3.1 s.
        game.Host.Run(2);
        Assert.Equal((10, 0), (InFlight, arrived.Count));
        game.Host.Run(0.15f);
        Assert.Single(arrived);
        game.Host.Run(0.05f);
        Assert.InRange(counter.Scale.X, 1.02f, 1.1f);
        game.Host.Run(0.9f);
        Assert.Equal((0, 10), (InFlight, arrived.Count));
        game.Host.Run(0.2f);
        Assert.Equal(Vector2.One, counter.Scale);
    }

    [Fact]
    public void At_most_fifteen_items_fly_at_once_unless_an_exact_number_is_given()
    {
        // No counter exists in this test, so these items must also come to an end without a
        // receiver.
        System.DropItem(new Drop("coin", 12));
        System.DropItem(new Drop("nothing", 5));
        System.DropItem(new Drop("coin", 7));
        Assert.Equal(15, InFlight);
        System.DropItem(new Drop("coin", 1));
        Assert.Equal(15, InFlight);
        // An explicit count overrides both the limit and the drop's own count of 1: 15 + 20 = 35.
        System.DropItem(new Drop("coin", 1), overrideItemsCount: 20);
        Assert.Equal(35, InFlight);
        game.Host.Run(5);
        Assert.Equal(0, InFlight);
    }

    [Fact]
    public void Everything_flies_to_the_newest_counter_that_wants_it()
    {
        var (_, old) = Counter("coin");
        var (newer, coins) = Counter("coin");
        var (_, gems) = Counter("gem");
        System.DropItem(new Drop("coin", 3));
        game.Host.Run(3);
        // With the newer counter gone, the older one of the same kind takes over and gets the last
        // two coins.
        newer.Destroy();
        game.Host.Run(0.1f);
        System.DropItem(new Drop("coin", 2));
        game.Host.Run(3);
        Assert.Equal((2, 3, 0), (old.Count, coins.Count, gems.Count));
    }

    [Fact]
    public void Whatever_ends_on_the_way_makes_room_for_the_next()
    {
        var (counter, arrived) = Counter("coin");
        var screen = game.Canvas.Add(new Widget { Anchor = Anchor.Fill });
        // The views belong to this parent and go down with it, which must free all 15 places for
        // the next drop.
        System.DropItem(new Drop("coin", 15), parent: screen);
        game.Host.Run(1);
        screen.Destroy();
        game.Host.Run(0.1f);
        System.DropItem(new Drop("coin", 15));
        Assert.Equal(15, InFlight);

        game.Host.Run(1);
        // The target disappears in mid-flight, so the coins end without a delivery and the list
        // stays empty.
        counter.Destroy();
        game.Host.Run(4);
        Assert.Empty(arrived);

        // Destroying the scene also destroys its view builder. Coins in flight are then destroyed on arrival.
        System.DropItem(new Drop("coin", 15));
        game.Host.Run(1);
        scene.Destroy();
        game.Host.Run(4);
        Assert.Empty(game.Canvas.All<DropItemView>(inactiveToo: true));
    }

    /// <summary>
    /// A receiver that unregisters when disabled loses its three coins at once; one that stays
    /// registered still gets them although its counter is inactive.
    /// </summary>
    [Theory]
    [InlineData(true, 0)]
    [InlineData(false, 3)]
    public void Nothing_flies_on_to_a_counter_that_has_closed_with_its_page(bool isClosed, int expected)
    {
        var (counter, arrived) = Counter("coin", isClosed);
        System.DropItem(new Drop("coin", 3));
        game.Host.Run(1);

        counter.Active = false;
        game.Host.Run(0.1f);
        Assert.Equal(expected, InFlight);
        game.Host.Run(3);
        Assert.Equal(expected, arrived.Count);
    }

    /// <summary>
    /// The returned list grows by one entry per delivery, so only its length matters. The short run
    /// lets the new components see some frames before anything is dropped.
    /// </summary>
    private (Widget Counter, List<int> Arrived) Counter(string kind, bool closes = false)
    {
        var arrived = new List<int>();
        var counter = scene.Add(new Widget { Size = new Vector2(20), Anchor = Anchor.TopRight });
        counter.AddComponent(new Receiver(kind) { UnregisterOnDisable = closes }).OnItemDelivered += () => arrived.Add(arrived.Count);
        counter.AddComponent(new DropReceiveScaleFx());
        game.Host.Run(0.1f);
        return (counter, arrived);
    }

    /// <summary>
    /// Minimum and maximum are the same number, so a drop has a fixed size that tests can count on.
    /// </summary>
    private sealed class Drop(string kind, int count) : DropItemData("test", new Vector2(300, 200), null, 0, -1)
    {
        public string Kind => kind;

        public override int MinItemsCount => count;

        public override int MaxItemsCount => count;
    }

    private sealed class Receiver(string kind) : DropItemReceiver
    {
        public override string DropTag => "test";

        public override bool TypeEquals(DropItemData itemData) => ((Drop)itemData).Kind == kind;
    }

    private sealed class Builder : DropItemViewBuilder
    {
        public override string DropTag => "test";

        /// <summary>
        /// The kind "nothing" yields the default sprite, which stands for a drop without a picture.
        /// </summary>
        protected override SpriteId TakeSprite(DropItemData itemData) =>
            ((Drop)itemData).Kind == "nothing" ? default : Sprites.Icons.Gold;
    }
}
