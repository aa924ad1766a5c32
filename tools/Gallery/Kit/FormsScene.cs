/*
 * Shows text fields, check boxes and pickers side by side in their states, then writes into a
 * field and chooses from a list. The steps need their order: the list must be open before an entry
 * is clicked. The icon picker gets a Random with a fixed seed, which yields the same numbers on
 * each run.
 */
namespace Tarrowind.Gallery.Kit;

/// <summary>What the player fills in: fields, check boxes, lists and the like.</summary>
public sealed class FormsScene : KitScene
{
    public FormsScene()
    {
        // Joins the last three check boxes into one choice; the first two have no group and switch
        // on their own.
        var days = new ToggleGroup();
        var name = new Field("Your name") { Text = "Bramble", Limit = 20 };
        // Used twice: as a child of the column, which places it, and as the Title of the field
        // below it.
        var title = new Label("Name of the clan") { Style = Theme.Name };
        var order = new Dropdown([new("Score"), new("Name"), new("Clan", Sprites.Icons.ShieldPeople)], "Kind");
        Show(new Row
        {
            Anchor = Anchor.Fill,
            Spacing = 50,
            Children =
            [
                new Column
                {
                    // The faults are plain texts set by hand; nothing in this scene checks what is
                    // typed.
                    Spacing = 18,
                    Children =
                    [
                        new Field("Your name"),
                        name,
                        new Field { Text = "B", Fault = "At least 3 letters" },
                        new Column
                        {
                            Spacing = 3, Align = Align.Left,
                            Children = [title, new Field("Your clan") { Title = title, Fault = "A clan needs a name" }],
                        },
                        new Field("Find a clan") { Icon = Sprites.Icons.Search },
                        new Field { Text = "Not now", Interactable = false },
                    ],
                },
                new Column
                {
                    Spacing = 16,
                    Align = Align.Left,
                    Children =
                    [
                        new CheckBox("Open clan") { IsOn = true },
                        new CheckBox("By request"),
                        new CheckBox("Today") { Group = days, IsOn = true },
                        new CheckBox("This week") { Group = days },
                        new CheckBox("Never") { Group = days, Interactable = false },
                    ],
                },
                new Column
                {
                    Spacing = 16,
                    Children =
                    [
                        order,
                        new Stepper(0, 5000, 100) { Value = 1200 },
                        new IconPicker([Sprites.Icons.ShieldPeople, Sprites.Icons.Crown, Sprites.Icons.Bow], new Random(1), 42),
                    ],
                },
            ],
        });

        Step("write into the name", name.Edit);
        Step("open the list", () => Click(order));
        // Click takes the first label that says just "Clan" and throws if there is none; longer
        // ones like "Open clan" don't count.
        Step("choose the clan", () => Click("Clan"));
        // Counts from zero in the order given above: Score, Name, Clan.
        Check("it is chosen", () => order.Index == 2);
    }
}
