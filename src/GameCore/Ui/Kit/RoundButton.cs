namespace Tarrowind.GameCore.Ui.Kit;

/// <summary>A round button with only an icon. Its <see cref="ButtonLook"/>, one of the round ones, sets its size.</summary>
public class RoundButton : FaceButton
{
    /// <summary>Minimum width of the area that can be tapped, even if the button is smaller.</summary>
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
