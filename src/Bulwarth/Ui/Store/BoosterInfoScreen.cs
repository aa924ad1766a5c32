/*
 * Shows a panel with a picture and a text about one reward. The overload for boosters looks up
 * icon, colour, name and description in BoosterViewConfig and passes them to the general one,
 * which builds the panel and shows the screen.
 */
namespace Tarrowind.Bulwarth.Battle.UI.Controllers.Screens;

/// <summary>Explains a booster or another reward. It opens within the screen that sells it.</summary>
public sealed class BoosterInfoScreen : Screen
{
    private static readonly TextStyle description = new(13) { Color = Theme.Ink };

    public override ScreenType Type => ScreenType.BoosterInfo;

    public void Open(BoosterType type) => Open(
        BoosterViewConfig.Large(type), BoosterViewConfig.Color(type),
        BoosterViewConfig.Name(type), BoosterViewConfig.Description(type));

    public void Open(SpriteId icon, Color color, Phrase name, Phrase desc)
    {
        // Built anew on each call, so nothing of the reward shown before remains. It has to be in
        // place before Show.
        Content = new Panel(name)
        {
            OnClose = Hide, Width = 380, Padding = new Insets(28, 38, 28, 28),
            Children =
            [
                new Row
                {
                    Spacing = 16,
                    Children =
                    [
                        new Showcase(new Vector2(96), color, new Picture(icon) { Width = 68, Components = [new Hovering(2, 0)] }),
                        new Label(desc) { Style = description, Width = 208 },
                    ],
                },
            ],
        };
        Show();
    }
}
