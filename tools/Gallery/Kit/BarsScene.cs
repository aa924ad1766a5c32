/*
 * Lays out bars, switches, tabs, badges and stars in their different states, and lets steps try a
 * switch and the tabs. The constructor builds the whole tree at once and keeps hold of just those
 * widgets that a step, a check or a callback needs later. Both checks rely on the step before them
 * having clicked.
 */
namespace Tarrowind.Gallery.Kit;

/// <summary>Values, switches, tabs and small marks.</summary>
public sealed class BarsScene : KitScene
{
    /// <summary>
    /// On at the start, so the click in the first step must turn it off.
    /// </summary>
    private readonly Switch music = new() { IsOn = true };
    /// <summary>
    /// Empty until the row of five stars calls Chosen, which writes the number here, such as "3
    /// stars".
    /// </summary>
    private readonly Label said = new() { Style = Theme.Text };

    public BarsScene()
    {
        // Shared by the three tabs, which makes them one choice: opening Gold has to close Damage.
        var tabs = new ToggleGroup();
        Tab[] pages =
        [
            new("Damage") { Icon = Sprites.Icons.Swords, Group = tabs, IsOn = true, Page = PageOf("All about damage") },
            new("Gold") { Icon = Sprites.Icons.Gold, Group = tabs, Page = PageOf("All about gold") },
            new("Store") { Icon = Sprites.Icons.Lock, Group = tabs, Interactable = false },
        ];
        Show(new Row
        {
            Anchor = Anchor.Fill,
            Spacing = 60,
            Children =
            [
                new Column
                {
                    // Part and Text are set apart from each other, so 0.86 and "860 / 1000" must
                    // be kept in agreement by hand.
                    Spacing = 12,
                    Children =
                    [
                        new Bar(BarLook.Large) { Part = 0.86f, Icon = Sprites.Icons.Heart, Text = "860 / 1000" },
                        new Bar(BarLook.Normal) { Part = 0.9f },
                        new Bar(BarLook.Normal) { Part = 0.5f, Band = Band.Middle },
                        new Bar(BarLook.Normal) { Part = 0.2f, Band = Band.Low },
                        new Bar(BarLook.Normal) { Part = 0.01f, Band = Band.Low },
                        new Bar(BarLook.Thin) { Part = 0.75f, Band = Band.Middle },
                        new Row { Spacing = 8, Children = [music, new Switch(), new Switch { Interactable = false }] },
                    ],
                },
                new Column
                {
                    Spacing = 16,
                    Children =
                    [
                        new Column
                        {
                            // The pages lie together in one widget under the line. The Store tab
                            // has no page, and OfType drops its null.
                            Children =
                            [
                                new Row { Spacing = 4, Children = pages },
                                new Pill(Theme.Line) { Height = 5, Width = 290 },
                                new Widget { Height = 24, Children = [.. pages.Select(tab => tab.Page).OfType<Label>()] },
                            ],
                        },
                        new Row
                        {
                            Spacing = 10,
                            Children =
                            [
                                new Spinner(), new Stars(3) { Lit = 2 }, new Badge { Count = 3 }, new Badge { Count = 12 },
                                new Badge { Text = "!", Background = Sprites.Kit.BadgeAmber },
                                new Badge { Count = 2, Background = Sprites.Kit.BadgeGreen },
                            ],
                        },
                        new Row { Children = [new Stars(5) { Lit = 4, Chosen = stars => said.Text = $"{stars} stars" }, said] },
                    ],
                },
            ],
        });

        Step("switch the music off", () => Click(music));
        Check("the switch is off", () => !music.IsOn);
        // Finds the tab by its label, so no other label before it may say just "Gold".
        Step("open the other page", () => Click("Gold"));
        // Looks only at the first two tabs, as the third has no Page to ask.
        Check("its page is there", () => pages[1].Page!.Active && !pages[0].Page!.Active);
    }

    private static Label PageOf(string words) => new(words) { Style = Theme.Text };
}
