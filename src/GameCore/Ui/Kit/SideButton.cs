namespace Tarrowind.GameCore.Ui.Kit;

/// <summary>A framed picture at the edge of the city that opens a part of the game.</summary>
public sealed class SideButton : FaceButton
{
    private readonly Picture icon;
    private readonly Pill pill;
    private readonly TextLine value = new(new TextStyle(10.5f, Weight.Black) { Color = Theme.Gold });
    private readonly Picture valueIcon = new() { Width = 11, Active = false };
    private readonly Badge badge;
    private readonly Picture padlock;

    public SideButton(SpriteId icon, Action? clicked = null) : base(ButtonLook.Side, clicked)
    {
        this.icon = Content.Add(new Picture(icon) { Floating = true });
        padlock = Content.Add(new Picture(Sprites.Icons.Lock)
        {
            Floating = true, Width = 26, Position = new Vector2(13, -10), Active = false,
        });
        pill = Content.Add(new Pill(Theme.Outline)
        {
            Floating = true, Anchor = Anchor.FillBottom, Position = new Vector2(0, -2), SizeDelta = new Vector2(-10, 15),
            Active = false, Spacing = 2, Children = [valueIcon, value],
        });
        badge = Add(new Badge { Anchor = Anchor.TopRight.Astride, Position = new Vector2(-4, -5) });
    }

    /// <summary>How many things wait behind it; 0 hides the badge.</summary>
    public int Count
    {
        get => badge.Count;
        set => badge.Count = value;
    }

    /// <summary>A short text on the lower edge, such as the progress.</summary>
    public Phrase Value
    {
        get => value.Text;
        set
        {
            this.value.Text = value;
            pill.Active = !value.IsEmpty;
            ShowState();
        }
    }

    /// <summary>An icon before the value.</summary>
    public SpriteId ValueIcon
    {
        set
        {
            valueIcon.Sprite = value;
            valueIcon.Active = true;
        }
    }

    /// <summary>Purely visual: taps still work, and say what is missing.</summary>
    public bool IsLocked
    {
        get => padlock.Active;
        set => icon.IsGrey = padlock.Active = value;
    }

    protected override void ShowState(ControlState state)
    {
        base.ShowState(state);
        icon.Width = pill.Active ? 42 : 45;
        icon.Position = new Vector2(0, pill.Active ? 4 : 1);
    }
}
