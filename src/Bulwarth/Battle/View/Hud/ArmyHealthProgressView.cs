namespace Tarrowind.Bulwarth.Battle.UI.Views;

/// <summary>The health of one side: its medal, and a bar that empties towards it.</summary>
public sealed class ArmyHealthProgressView : Widget, IUpdate
{
    private const float BarWidth = 130, FullWidth = 125;

    /// <summary>The width of the part of the filling that lies under the medal.</summary>
    private const float HiddenWidth = 18;

    /// <summary>Lost health stays pale in the bar, and shrinks away at this speed.</summary>
    private const float UnitsPerSecond = 40;

    /// <summary>How long a number stays before it changes, so that it can be read.</summary>
    private const float SecondsPerNumber = 0.1f;

    /// <summary>The middle of the part that the medal leaves free, relative to the middle of the bar.</summary>
    private readonly float freeMiddle;
    private readonly Picture medal, fill, lost;
    private readonly Counter current, total;
    private float amount, age = SecondsPerNumber;

    private ArmyHealthProgressView(SpriteId medal, SpriteId fill, Color faint, bool medalIsRight)
    {
        var end = medalIsRight ? Anchor.Right : Anchor.Left;
        var beside = medalIsRight ? -1 : 1;
        var middle = new Vector2(0.5f);
        freeMiddle = beside * 11.5f;
        Size = new Vector2(140, 33);
        Children =
        [
            new Picture(Sprites.Battle.Bars.Large)
            {
                Anchor = medalIsRight ? Anchor.Left : Anchor.Right, Width = BarWidth, Height = 20,
                Children =
                [
                    lost = Filling(Sprites.Battle.Bars.LargeLost),
                    this.fill = Filling(fill),
                ],
            },
            // Late waves have millions of health: both numbers just fit in.
            current = new Counter(Theme.Bright(13) with { Drop = 0, Spacing = 0.2f })
            {
                Anchor = new Anchor(middle, middle, new Vector2(1, 0.5f)),
            },
            total = new Counter(Theme.Bright(9.5f) with { Color = faint, Drop = 0, Spacing = 0.2f })
            {
                Before = "/",
                Anchor = new Anchor(middle, middle, new Vector2(0, 0.5f)),
            },
            this.medal = new Picture(medal) { Anchor = end.Astride, Position = new Vector2(beside * 14, 0) },
        ];

        Picture Filling(SpriteId look) => new(look) { Anchor = end, Position = new Vector2(beside * 2.5f, 0), Height = 14 };
    }

    /// <summary>Whether little health is left. Makes the medal pulse.</summary>
    public bool IsInDanger
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            medal.KillTweens();
            if (!value)
            {
                medal.ScaleTo(1, 0.2f);
                return;
            }

            medal.ScaleTo(1.25f, 0.28f).With(Ease.InOutSine).Repeat(swings: true);
            Stage.Sound.Play(Sounds.Danger);
        }
    }

    public static ArmyHealthProgressView OfEnemies() =>
        new(Sprites.Battle.Hud.EnemyMedal, Sprites.Battle.Bars.LargeRed, Color.Hex(0xFFD9CF), medalIsRight: false);

    public static ArmyHealthProgressView OfWall() =>
        new(Sprites.Battle.Hud.WallMedal, Sprites.Battle.Bars.LargeGold, Color.Hex(0xFFF0CC), medalIsRight: true);

    public void Show(in Health health)
    {
        var part = health.startAmount > 0 ? Math.Clamp(health.currentAmount / health.startAmount, 0, 1) : 0;
        fill.Active = part > 0;
        fill.Width = float.Lerp(HiddenWidth, FullWidth, part);
        amount = health.currentAmount;
        if (total.Number != Whole(health.startAmount))
            ShowTotal(Whole(health.startAmount));
    }

    public void Update()
    {
        var width = MathF.Max(fill.Width, lost.Width - UnitsPerSecond * Stage.Clock.Delta);
        lost.Width = width;
        lost.Active = width > HiddenWidth;

        age += Stage.Clock.Delta;
        if (age < SecondsPerNumber)
            return;
        age = 0;
        current.Number = Whole(amount);
    }

    /// <summary>Places both numbers. The first gets room for its highest value, so that neither moves while it falls.</summary>
    private void ShowTotal(int number)
    {
        total.Number = current.Number = number;
        var slash = freeMiddle + (current.Width - total.Width) / 2;
        current.Position = new Vector2(slash, 0);
        total.Position = new Vector2(slash + 1, -1);
    }

    private static int Whole(float amount) => (int)MathF.Round(amount);
}
