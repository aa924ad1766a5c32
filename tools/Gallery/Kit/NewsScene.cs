/*
 * Builds one still page in its constructor: a single Column handed to Show stacks the notices in
 * rows, and no Step is registered here. Only the badges need work beyond initializers, so they are
 * prepared first and then placed in the tree by reference.
 */
namespace Tarrowind.Gallery.Kit;

/// <summary>What the game shows without being asked: banners, tooltips, badges and plates.</summary>
public sealed class NewsScene : KitScene
{
    public NewsScene()
    {
        // Two of these badges get their state from a method call, which has no place inside the
        // collection expression below, so all three are locals. The second is left exactly as
        // constructed, for comparison with a count of 3 and the done state.
        var some = new BuildingBadge();
        var none = new BuildingBadge();
        var done = new BuildingBadge();
        some.Show(3);
        done.ShowDone();
        // The empty GetMore handlers do nothing when invoked. They are there so that the gold and
        // crystal plates appear with a handler set, next to two plates without one.
        Show(new Column
        {
            Anchor = Anchor.Fill,
            Spacing = 20,
            Children =
            [
                new Column
                {
                    Width = 292, ExpandWidth = true, Spacing = 8,
                    Children =
                    [
                        Banner.Success("Purchase complete"), Banner.Error("No connection"), Banner.Info("The gold mine is full"),
                    ],
                },
                new Row
                {
                    Spacing = 16,
                    Children =
                    [
                        new Tooltip("Opens at wave 21") { Icon = Sprites.Icons.Lock },
                        new Tooltip("Longer explanations take more lines, but they never grow wider than this.") { TipAt = 0.2f },
                        some, none, done,
                    ],
                },
                new Row
                {
                    Spacing = 20,
                    Children =
                    [
                        new Plate(Sprites.Icons.Gold) { GetMore = () => { }, Amount = "12.4k" },
                        new Plate(Sprites.Icons.Crystal) { GetMore = () => { }, Amount = "86" },
                        new Plate(Sprites.Icons.Heart) { Amount = "3/5" },
                        new Plate(Sprites.Icons.Flag) { Amount = "7", Width = 68 },
                    ],
                },
                new Row
                {
                    Spacing = 10,
                    Children =
                    [
                        new SideButton(Sprites.Icons.Map) { Value = "57%" },
                        new SideButton(Sprites.Icons.ShieldPeople) { Count = 3 },
                        new SideButton(Sprites.Icons.Helmet) { IsLocked = true },
                    ],
                },
            ],
        });
    }
}
