using System.Numerics;
using Tarrowind.Content;
using Tarrowind.Engine.Drawing;
using Tarrowind.Engine.Interface;
using Tarrowind.Engine.Text;
using Tarrowind.GameCore.Ui.Kit;

namespace Tarrowind.Gallery.Kit;

/// <summary>What widgets stand on: panels, alerts, cards and ribbons.</summary>
public sealed class FramesScene : KitScene
{
    public FramesScene() => Show(new Column
    {
        Anchor = Anchor.Fill,
        Spacing = 26,
        Children =
        [
            new Row
            {
                Spacing = 26,
                Children =
                [
                    new Panel("Ribbon title")
                    {
                        OnClose = () => { }, Size = new Vector2(240, 196),
                        Children = [new Column { Background = Sprites.Kit.Well, Size = new Vector2(192, 132) }],
                    },
                    new AlertFrame(Sprites.Icons.Help, "Leave the clan?", "You can come back later.")
                    {
                        Answers =
                        [
                            new Button("No") { Look = ButtonLook.Neutral, Height = Theme.SmallButton },
                            new Button("Yes") { Height = Theme.SmallButton },
                        ],
                    },
                    new Row { Background = Sprites.Kit.Card, Size = new Vector2(44, 52) },
                    new Row { Background = Sprites.Kit.CardSelected, Size = new Vector2(44, 52) },
                    new Row { Background = Sprites.Kit.CardDisabled, Size = new Vector2(44, 52) },
                ],
            },
            new Row
            {
                Spacing = 46,
                Children =
                [
                    new Ribbon("Level 4") { Background = Sprites.Kit.RibbonGoldSmall, Width = 100 },
                    new Ribbon("Defeat") { Background = Sprites.Kit.RibbonGreySmall, Width = 100 },
                    new Ribbon("New!") { Background = Sprites.Kit.RibbonGreenSmall, Width = 100 },
                    new Ribbon("Pause"),
                ],
            },
            new Ribbon("VICTORY!") { Background = Sprites.Kit.RibbonRedLarge, Width = 286 },
        ],
    });
}
