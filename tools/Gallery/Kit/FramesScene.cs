namespace Tarrowind.Gallery.Kit;

/// <summary>What widgets stand on: panels, alerts, wells and cards.</summary>
public sealed class FramesScene : KitScene
{
    public FramesScene() => Show(new Row
    {
        Anchor = Anchor.Fill,
        Spacing = 36,
        Children =
        [
            new Column
            {
                Spacing = 36,
                Children =
                [
                    new Panel("Ribbon title")
                    {
                        OnClose = () => { }, Size = new Vector2(240, 160),
                        Children = [new Column { Background = Sprites.Kit.Well, Size = new Vector2(192, 96) }],
                    },
                    new Panel("A title that is too long") { Size = new Vector2(240, 90) },
                ],
            },
            new Column
            {
                Spacing = 36,
                Children =
                [
                    new AlertFrame(Sprites.Icons.Help, "Leave the clan?", "You can come back later.")
                    {
                        Answers = [new Button("No") { Look = ButtonLook.Neutral }, new Button("Yes")],
                    },
                    new AlertFrame(Sprites.Icons.Info, "Hello, defender!",
                        "Longer messages take as many lines as they need, and the frame grows with them. Nobody counts letters.")
                    {
                        Answers = [new Button("Fine")],
                    },
                ],
            },
            new Column
            {
                Spacing = 10,
                Children =
                [
                    new Row { Background = Sprites.Kit.Card, Size = new Vector2(44, 52) },
                    new Row { Background = Sprites.Kit.CardSelected, Size = new Vector2(44, 52) },
                    new Row { Background = Sprites.Kit.CardDisabled, Size = new Vector2(44, 52) },
                ],
            },
        ],
    });
}
