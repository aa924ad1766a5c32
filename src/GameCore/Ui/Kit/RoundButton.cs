namespace Tarrowind.GameCore.Ui.Kit;

/// <summary>A button with nothing but a picture. It is as large as its look: one of the round ones.</summary>
public class RoundButton : FaceButton
{
    /// <summary>A finger needs this much, also where the button is smaller.</summary>
    private const float TapSize = 34;

    private readonly Picture icon;

    public RoundButton(SpriteId icon, Action? clicked = null) : base(ButtonLook.RoundWood, clicked)
    {
        this.icon = Content.Add(new Picture(icon) { Floating = true });
        HitShape = at => Area.Grow(MathF.Max(0, (TapSize - Width) / 2)).Contains(at);
    }

    public SpriteId Icon
    {
        get => icon.Sprite;
        set => icon.Sprite = value;
    }

    /// <summary>Flips the icon from left to right.</summary>
    public bool IsMirrored
    {
        init => icon.Mirrored = value;
    }

    protected override void ShowState(ControlState state)
    {
        base.ShowState(state);
        icon.Width = MathF.Max(15, Width * 0.56f);
        icon.Alpha = IconAlpha;
    }
}
