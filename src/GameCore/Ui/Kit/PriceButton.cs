namespace Tarrowind.GameCore.Ui.Kit;

/// <summary>Buys something. When the price is too high it is red, and a click only shakes it.</summary>
public class PriceButton : FaceButton
{
    private readonly ButtonLook affordable;
    private readonly Picture icon;
    private readonly TextLine price;
    private readonly ProgressLine progress;

    /// <param name="currency">The picture of what is paid with.</param>
    /// <param name="look">The colour that stands for it.</param>
    /// <param name="buy">Called only while the price is not too high.</param>
    public PriceButton(SpriteId currency, ButtonLook look, Action? buy = null) : base(look, buy)
    {
        affordable = look;
        (Width, Height) = (96, Theme.Button);
        Content.Spacing = 2;
        icon = Content.Add(new Picture(currency));
        price = Content.Add(new TextLine());
        progress = Content.Add(new ProgressLine { Floating = true, Active = false });
    }

    /// <summary>Clicked although the price is too high: a chance to show the way to the store.</summary>
    public event Action? Refused;

    public Phrase Price
    {
        get => price.Text;
        set => price.Text = value;
    }

    /// <summary>The progress of an upgrade that is bought in steps, shown as a line. Null shows none.</summary>
    public float? Progress
    {
        get => progress.Active ? progress.Part : null;
        set
        {
            (progress.Active, progress.Part) = (value != null, value ?? 0);
            Content.Padding = new Borders(0, 0, 0, value == null ? 0 : 5);
        }
    }

    public bool IsTooDear
    {
        get;
        set
        {
            field = value;
            Look = value ? ButtonLook.Danger : affordable;
        }
    }

    /// <summary>Slow enough to let go in time. It stops when the price is too high.</summary>
    protected override float? RepeatSeconds => Repeats && !IsTooDear && !IsBusy ? 0.2f : null;

    protected override void ShowState(ControlState state)
    {
        base.ShowState(state);
        var height = Height;
        icon.Width = height * 0.68f;
        icon.Alpha = IconAlpha;
        price.Style = Letters(height * 0.41f);
    }

    protected override void OnClicked()
    {
        if (!IsTooDear || IsBusy)
        {
            base.OnClicked();
            return;
        }

        Stage.Sound.Play(Sounds.Denied);
        Content.KillTweens();
        Content.Sequence().Then(Content.SlideToX(-4, 0.05f)).Then(Content.SlideToX(3, 0.08f)).Then(Content.SlideToX(0, 0.05f));
        Refused?.Invoke();
    }

    private sealed class ProgressLine : Widget
    {
        public ProgressLine()
        {
            Anchor = Anchor.FillBottom;
            (Position, SizeDelta) = (new Vector2(0, 6), new Vector2(-20, 4.6f));
        }

        public float Part { get; set; }

        protected override void Draw(Painter painter)
        {
            var area = Area;
            painter.Fill(area, Theme.Outline.WithAlpha(0.55f), area.Height / 2);
            var done = area.Grow(-1);
            if (Part > 0)
                painter.Fill(done with { Width = done.Width * MathF.Min(Part, 1) }, Theme.Gold, done.Height / 2);
        }
    }
}
