using System.Numerics;
using Tarrowind.Content;
using Tarrowind.Engine.Drawing;
using Tarrowind.Engine.Interface;
using Tarrowind.Engine.Text;
using Tarrowind.GameCore.Ui.Kit;

namespace Tarrowind.Gallery.Kit;

/// <summary>Pieces that only clans and their chat use.</summary>
public sealed class ClanScene : KitScene
{
    private static readonly Color green = Color.Hex(0x8CC66A), blue = Color.Hex(0x7DBBFF);

    public ClanScene() => Show(new Column
    {
        Anchor = Anchor.Fill,
        Spacing = 14,
        Children =
        [
            new Column
            {
                Width = 400, ExpandWidth = true, Spacing = 8,
                Children =
                [
                    new Message(new Tile(Sprites.Icons.Helmet, blue, 38), "Marigold", "14:02")
                    {
                        Text = "Who needs catapult parts?", Mark = Sprites.Icons.Crown,
                    },
                    new Divider("NEW"),
                    new Message(new Tile(Sprites.Icons.Crown, green, 38), "Bramble", "14:05", isOwn: true)
                    {
                        Text = "Me! Wave 20 is tough, and we lack everything that a catapult needs: ropes, beams and somebody who can aim.",
                    },
                    new Divider(),
                ],
            },
            new Row
            {
                Spacing = 10,
                Children =
                [
                    new PerkCard(Sprites.Icons.Bow) { Level = "LVL 3", Gain = "+6 %" },
                    new PerkCard(Sprites.Icons.Heart)
                    {
                        Level = "LVL 1",
                        Upgrade = new PriceButton(Sprites.Icons.Skill, ButtonLook.Go) { Price = "2", Size = new Vector2(58, 30) },
                    },
                    new PerkCard(Sprites.Icons.Knives) { Level = "Locked", Gain = "wave 30", IsLocked = true },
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
}
