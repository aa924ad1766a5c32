using System.Numerics;
using Tarrowind.Content;
using Tarrowind.Engine.Drawing;
using Tarrowind.Engine.Interface;
using Tarrowind.Engine.Text;
using Tarrowind.GameCore.Ui.Kit;

namespace Tarrowind.Gallery.Kit;

/// <summary>Rows of lists and upgrades, and cards for rewards.</summary>
public sealed class RowsScene : KitScene
{
    private static readonly Color green = Color.Hex(0x8CC66A), blue = Color.Hex(0x7DBBFF);

    public RowsScene() => Show(new Column
    {
        Anchor = Anchor.Fill,
        Spacing = 6,
        Children =
        [
            new Column
            {
                Width = 438, ExpandWidth = true, Spacing = 6,
                Children =
                [
                    Player(1, "Marigold", "4 120", Sprites.Icons.Helmet, blue),
                    Player(2, "Bramble (you)", "3 985", Sprites.Icons.Crown, green, isOwn: true),
                ],
            },
            new Column
            {
                Width = 548, ExpandWidth = true, Spacing = 6,
                Children =
                [
                    new UpgradeRow(new Tile(Sprites.Icons.Bow, green, 56) { Level = "Lvl 3" }, "Archer: damage")
                    {
                        Next = () => { }, Change = ("12", "15"),
                        Prices =
                        [
                            new PriceButton(Sprites.Icons.Gold, ButtonLook.Go) { Price = "240", Savings = 1 },
                            new PriceButton(Sprites.Icons.Crystal, ButtonLook.BuyWithCrystals) { Price = "15" },
                        ],
                    },
                    new UpgradeRow(new Tile(Sprites.Icons.Staff, blue, 56) { Level = "Lvl 1" }, "Magician: damage")
                    {
                        Next = () => { }, Change = ("20", "26"), LockedUntil = "Win wave 8 to unlock",
                        Prices = [new PriceButton(Sprites.Icons.Gold, ButtonLook.Go) { Price = "900" }],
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
                ],
            },
        ],
    });

    private static ListRow Player(int place, string name, string score, SpriteId picture, Color color, bool isOwn = false) =>
        new(new Tile(picture, color, 36), Sprites.Icons.Trophy)
        {
            Place = place, Title = name, Note = "Wave 48, Stone Owls", Value = score, IsOwn = isOwn,
        };
}
