/*
 * Shows chat bubbles with dividers above a row of perk cards and stat tiles, all with fixed sample
 * texts. There are no steps, so the test run only lays the scene out, lets half a second pass and
 * reports its start.
 */
using Tarrowind.Clans.Screens.Perks;

namespace Tarrowind.Gallery.Kit;

/// <summary>Widgets made for the clans and their chat.</summary>
public sealed class ClanScene : KitScene
{
    public ClanScene() => Show(new Column
    {
        Anchor = Anchor.Fill,
        Spacing = 14,
        Children =
        [
            new Column
            {
                // The fixed width makes the long message wrap, so that a bubble of several lines
                // stands below one with a single line. The second bubble is marked as the player's
                // own to show both kinds.
                Width = 400, ExpandWidth = true, Spacing = 8,
                Children =
                [
                    new ChatBubble(
                        new Tile(Sprites.Icons.Helmet, Tile.Blue, 34), new Label("Marigold") { Style = Theme.Name },
                        new Label("Who needs catapult parts?") { Style = Theme.Text }) { SentAt = "14:02" },
                    new Divider("NEW"),
                    new ChatBubble(
                        new Tile(Sprites.Icons.Crown, Tile.Green, 34), new Label("Bramble") { Style = Theme.Name },
                        new Label("Me! Wave 20 is tough, and we lack all a catapult needs: ropes, beams and someone who can aim.")
                        {
                            Style = Theme.Text,
                        }) { SentAt = "14:05", IsOwn = true },
                    new Divider(),
                ],
            },
            new Row
            {
                Spacing = 10,
                Children =
                [
                    Perk(Sprites.Icons.Bow, PerkState.Learnt, "LVL 3", "+6 %"),
                    Perk(Sprites.Icons.Heart, PerkState.OnOffer, "LVL 1", "+2 %"),
                    Perk(Sprites.Icons.Knives, PerkState.Locked, "Locked", "wave 30"),
                    new Column
                    {
                        Spacing = 8,
                        Children =
                        [
                            new StatTile(Sprites.Icons.Trophy, "best wave") { Value = "48" },
                            new StatTile(Sprites.Icons.Medallion, "Defender") { Background = Sprites.Kit.CardSelected },
                        ],
                    },
                ],
            },
        ],
    });

    /// <summary>
    /// Builds a card from a disc and a price button. Every card gets the same button with the price
    /// 2, whatever its state, so it is left to the card what becomes of it.
    /// </summary>
    private static PerkCard Perk(SpriteId picture, PerkState state, Phrase level, Phrase gain) =>
        new(new PerkDisc(picture, 44) { IsLocked = state == PerkState.Locked },
            new PriceButton(Sprites.Icons.Skill, ButtonLook.Go) { Price = "2" })
        {
            // The disc's lock and the card's state come from the same argument and so can't
            // disagree.
            State = state, Description = level, Gain = gain,
        };
}
