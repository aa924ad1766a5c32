/*
 * Sets panels, alerts and bare card backgrounds side by side, each with a short and a long or a
 * plain and a changed variant where it matters. It has no steps, so the test run just lays it out
 * once and reports the start.
 */
namespace Tarrowind.Gallery.Kit;

/// <summary>Frames and backgrounds for other widgets: panels, alerts, wells and cards.</summary>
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
                // Panels and cards state their Size, as they hold little or nothing that could
                // give them one; the alerts leave it out and follow their message.
                Spacing = 36,
                Children =
                [
                    new Panel("RIBBON TITLE")
                    {
                        // An empty handler still counts as one, so this panel differs from the
                        // next, which has no OnClose at all.
                        OnClose = () => { }, Size = new Vector2(240, 160),
                        Children = [new Column { Background = Sprites.Kit.Well, Size = new Vector2(192, 96) }],
                    },
                    new Panel("A TITLE THAT IS TOO LONG") { Size = new Vector2(240, 90) },
                ],
            },
            new Column
            {
                Spacing = 36,
                Children =
                [
                    new AlertFrame(Sprites.Icons.Help, "LEAVE THE CLAN?", "You can come back later.")
                    {
                        // Two answers here and one below, to show both rows of buttons.
                        Answers = [new Button("NO") { Look = ButtonLook.Neutral }, new Button("YES")],
                    },
                    new AlertFrame(Sprites.Icons.Info, "HELLO, DEFENDER!",
                        "Longer messages take as many lines as they need, and the frame grows with them. Nobody counts letters.")
                    {
                        Answers = [new Button("FINE")],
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
