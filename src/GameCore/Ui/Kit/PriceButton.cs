namespace Tarrowind.GameCore.Ui.Kit;

/// <summary>Buys something. If the price is too high, the button is pale, and a click raises <see cref="Refused"/>.</summary>
public class PriceButton : FaceButton
{
    /// <summary>A click this soon after the last one doesn't raise <see cref="Refused"/>: it was meant to buy.</summary>
    private const float HasteSeconds = 0.4f;

    private static readonly Color tooDear = Color.Hex(0xD3260F);

    private readonly ButtonLook affordable;
    private readonly Picture icon;
    private readonly TextLine price;
    private readonly StepLine steps;
    private double hastyUntil;

    /// <param name="currency">The picture of the currency.</param>
    /// <param name="look">The colour that goes with the currency.</param>
    /// <param name="buy">Called only while the price is not too high.</param>
    public PriceButton(SpriteId currency, ButtonLook look, Action? buy = null) : base(look, buy)
    {
        affordable = look;
        Width = 96;
        Height = Theme.Button;
        Content.Spacing = 2;
        icon = Content.Add(new Picture(currency));
        price = Content.Add(new TextLine());
        steps = Content.Add(new StepLine { Floating = true, Active = false });
    }

    /// <summary>Raised by a click while the price is too high, to offer the store for instance.</summary>
    public event Action? Refused;

    public Phrase Price
    {
        get => price.Text;
        set => price.Text = value;
    }

    /// <summary>For things that are bought step by step: how many steps the player has, and how many there are.</summary>
    public (int Bought, int All) Steps
    {
        get => (steps.Bought, steps.All);
        set
        {
            steps.Bought = value.Bought;
            steps.All = value.All;
            steps.Active = value.All > 0;
            Content.Padding = new Insets(0, 0, 0, value.All > 0 ? 5 : 0);
        }
    }

    public bool IsTooDear
    {
        get;
        set
        {
            field = value;
            Look = value ? ButtonLook.TooDear : affordable;
        }
    }

    protected override void ShowState(ControlState state)
    {
        base.ShowState(state);
        var height = Height;
        icon.Width = height * 0.68f;
        icon.Alpha = IconAlpha;
        var letters = height * 0.41f;
        price.Style = IsTooDear ? Letters(letters) with { Color = tooDear } : Letters(letters);
    }

    protected override void OnClicked()
    {
        var isHasty = Stage.Clock.RealNow < hastyUntil;
        hastyUntil = Stage.Clock.RealNow + HasteSeconds;
        if (!IsTooDear || IsBusy)
        {
            base.OnClicked();
            return;
        }

        Stage.Sound.Play(Sounds.Denied);
        Content.KillTweens();
        Content.Sequence().Then(Content.SlideToX(-4, 0.05f)).Then(Content.SlideToX(3, 0.08f)).Then(Content.SlideToX(0, 0.05f));
        if (!isHasty)
            Refused?.Invoke();
    }

    private sealed class StepLine : Widget
    {
        private const float Gap = 1.5f;

        public StepLine()
        {
            Anchor = Anchor.FillBottom;
            Position = new Vector2(0, 6);
            SizeDelta = new Vector2(-20, 4.6f);
        }

        public int Bought { get; set; }

        public int All { get; set; }

        protected override void Draw(Painter painter)
        {
            var area = Area;
            var pitch = (area.Width + Gap) / All;
            for (var step = 0; step < All; step++)
            {
                var place = new Rect(area.X + step * pitch, area.Y, pitch - Gap, area.Height);
                painter.Fill(place, Theme.Outline.WithAlpha(0.55f), area.Height / 2);
                if (step < Bought)
                    painter.Fill(place.Grow(-0.8f), Theme.Gold, area.Height / 2);
            }
        }
    }
}
