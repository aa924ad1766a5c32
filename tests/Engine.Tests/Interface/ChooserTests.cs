/*
 * Checks the dropdown through a small subclass, Fruit, whose list has three entries. The
 * constructor shows it above a button that fills the screen, and the told list collects the clicks
 * on that button together with the dropdown's own events, so the tests can compare their order.
 */
namespace Tarrowind.Engine.Tests.Interface;

public class ChooserTests
{
    private readonly HeadlessHost host = new(new Library("none", 2));
    private readonly Fruit fruit = new() { Size = new(80, 20), Anchor = Anchor.BottomLeft, Position = new(100, 100) };
    private readonly List<string> told = [];

    public ChooserTests()
    {
        var behind = new Clickable(() => told.Add("behind")) { Anchor = Anchor.Fill };
        fruit.Changed += index => told.Add($"chose {index}");
        fruit.Opened += isOpen => told.Add(isOpen ? "opened" : "closed");
        host.Show(new Canvas { Children = [behind, fruit] });
    }

    [Fact]
    public void A_choice_closes_the_list_and_is_told_when_it_is_another_one()
    {
        host.Tap(fruit);
        // The list hangs from y = 100 down to 40 in three entries of 20, so y = 50 is the lowest
        // one, index 2.
        host.Tap(140, 50);
        host.Tap(fruit);
        host.Tap(140, 50);

        // The list closes before the choice is told. The second round picks the same entry, so it
        // closes without a "chose".
        Assert.Equal(["opened", "closed", "chose 2", "opened", "closed"], told);
        Assert.Equal(2, fruit.Index);
    }

    [Theory]
    [InlineData("a tap elsewhere")]
    [InlineData("the back key")]
    [InlineData("hiding the dropdown")]
    [InlineData("another choice from elsewhere")]
    public void The_list_closes_with(string reason)
    {
        host.Tap(fruit);
        switch (reason)
        {
            case "a tap elsewhere":
                host.Tap(500, 300);
                break;
            case "the back key":
                host.PressKey(Key.Escape);
                break;
            case "hiding the dropdown":
                fruit.Active = false;
                host.NextFrame();
                break;
            case "another choice from elsewhere":
                fruit.SetQuietly(1);
                host.NextFrame();
                break;
        }

        Assert.False(fruit.IsOpen);
        // The tap elsewhere is used up by closing the list and doesn't reach the button behind,
        // and the quiet choice isn't told. The next tap goes through again.
        Assert.Equal(["opened", "closed"], told);
        host.Tap(450, 300);
        Assert.Equal("behind", told[^1]);
    }

    [Theory]
    [InlineData(100, 40, 100)]
    [InlineData(10, 30, 90)]
    [InlineData(340, 280, 340)]
    public void The_list_hangs_where_there_is_room_for_it(float y, float bottom, float top)
    {
        fruit.Position = new(100, y);
        host.NextFrame();

        host.Tap(fruit);

        var list = fruit.List!;
        // The list is 60 high. At y = 100 it hangs below, from 40 to 100. At y = 10 that would
        // reach down to -50, so it stands on the upper edge, from 30 to 90. Screen positions are
        // halved because a unit is two pixels here.
        Assert.Equal(new Vector2(100, bottom), list.ToScreen(Vector2.Zero) / 2);
        Assert.Equal(new Vector2(180, top), list.ToScreen(list.Size) / 2);
    }

    [Fact]
    public void Keys_open_the_list_walk_through_it_and_choose()
    {
        host.PressKey(Key.Tab);
        // The first Tab goes to the button behind, the second to the dropdown.
        host.PressKey(Key.Tab);
        Assert.Equal(ControlState.Selected, fruit.State);

        host.PressKey(Key.Enter);
        host.PressKey(Key.Down);
        host.PressKey(Key.Down);
        host.PressKey(Key.Down);
        // Three steps down end on the last entry, and one step up leads to index 1.
        host.PressKey(Key.Up);
        host.PressKey(Key.Enter);

        Assert.Equal(["opened", "closed", "chose 1"], told);
        Assert.Equal(ControlState.Selected, fruit.State);
    }

    private sealed class Fruit : Chooser
    {
        public Widget? List { get; private set; }

        /// <summary>
        /// Keeps the list for the tests to measure. The entries are 60 wide, and ExpandWidth
        /// stretches them to the 80 of the dropdown.
        /// </summary>
        protected override Widget MakeList() => List = new Column
        {
            ExpandWidth = true,
            Children = [.. Enumerable.Range(0, 3).Select(index => new Clickable(() => Choose(index)) { Size = new(60, 20) })],
        };
    }
}
