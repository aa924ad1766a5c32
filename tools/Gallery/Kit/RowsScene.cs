/*
 * Shows list rows and reward cards on one still page, built in the constructor from plain layout
 * widgets. The rows are composed by hand from a background sprite, a fixed height and children,
 * while each card is a ready RewardCard.
 */
namespace Tarrowind.Gallery.Kit;

/// <summary>Rows of lists, and cards for rewards.</summary>
public sealed class RowsScene : KitScene
{
    /// <summary>
    /// The last card repeats the amount and caption of the second and differs only in isWide, so
    /// the two widths can be compared in the same row.
    /// </summary>
    public RowsScene() => Show(new Column
    {
        Anchor = Anchor.Fill,
        Spacing = 6,
        Children =
        [
            new Column
            {
                // The two rows share this inner column, so its width of 438 applies to them and
                // not to the cards below. Their heights and the gap add up to 54 + 6 + 26 = 86.
                Width = 438, ExpandWidth = true, Spacing = 6,
                Children =
                [
                    new Row
                    {
                        Background = Sprites.Kit.CardDisabled, Height = 54, Align = Align.Left, Padding = new Insets(8, 0, 0, 2),
                        Children =
                        [
                            new Tile(Sprites.Icons.Knives, Color.Hex(0xB9AFA0)),
                            new LockedCover { Condition = "Win wave 11 to unlock" },
                        ],
                    },
                    new Row
                    {
                        Background = Sprites.Kit.EdgeMark, Height = 26, Padding = new Insets(12, 0, 10, 3),
                        Children =
                        [
                            new Label("Bramble") { Style = Theme.Name, FlexibleWidth = 1 },
                            new Label("#12") { Style = Theme.Name },
                        ],
                    },
                ],
            },
            new Row
            {
                Spacing = 10,
                Children =
                [
                    new RewardCard(Sprites.Icons.Gold, "+120", "Gold"),
                    new RewardCard(Sprites.Icons.Crystal, "+5", "Crystals"),
                    new RewardCard(Sprites.Icons.Helmet, "NEW", "Helmet") { IsNew = true },
                    new RewardCard(Sprites.Icons.Crystal, "+5", "Crystals", isWide: true),
                ],
            },
        ],
    });
}
