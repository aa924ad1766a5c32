/*
 * Lays a panel with the picture, description, details and take button over a shade, with confetti
 * on top. FortuneScreen creates it once the reward has been applied and passes in the action that
 * removes it, so this widget neither grants anything nor closes itself. OnCreated plays the
 * entrance.
 */
namespace Tarrowind.Bulwarth.City.UI.Controllers.Fortune;

/// <summary>Presents a prize of the wheel. The player already has it; the button only puts the card away.</summary>
public sealed class TakeFortuneRewardController : Widget
{
    private static readonly Effect confetti =
        Effects.Confetti with { Burst = 50, Life = (2, 3), Speed = (160, 420), Spread = 150 };

    private static readonly TextStyle small = new(12, Weight.Black) { Color = Theme.Gain };

    private readonly Panel card;

    /// <param name="details">Further lines, such as an artifact's effects. Most prizes need none.</param>
    public TakeFortuneRewardController(SpriteId icon, Color color, Phrase description, Action take, params Phrase[] details)
    {
        Anchor = Anchor.Fill;
        // The description and the icon are made before Children, because the panel below takes
        // them from these properties.
        RewardDescription = new TextLine(Theme.Heading with { Size = 17 }, description) { MaxWidth = 220 };
        RewardIcon = new Picture(icon) { Width = 100 };
        Children =
        [
            new Shade(),
            card = new Panel(Texts.FortuneWon)
            {
                Width = 270, Spacing = Theme.Gap,
                Children =
                [
                    new Showcase(new Vector2(220, 128), color, RewardIcon),
                    RewardDescription,
                    .. details.Select(static line => new Label(line) { Style = small, Align = Align.Center, MaxWidth = 220 }),
                    TakeButton = new Button(Texts.FortuneTake, take) { Width = 160 },
                ],
            },
            new Particles(confetti) { Position = new Vector2(DeviceScreen.UnitsWide / 2f, 230), PlaysWhenShown = true },
        ];
    }

    public Label RewardDescription { get; }

    public Picture RewardIcon { get; }

    public Button TakeButton { get; }

    protected override void OnCreated()
    {
        // The starting values are set before the tweens, which run from them: the whole widget
        // fades from 0 to 1 while the card alone grows from 0.4 to full size, overshooting a
        // little.
        Alpha = 0;
        card.Scale = new Vector2(0.4f);
        this.FadeTo(1, 0.15f);
        card.ScaleTo(1, 0.35f).With(Ease.OutBack);
    }
}
