namespace Tarrowind.GameCore.Ui.Kit;

/// <summary>
/// Scrolls a long list back to its start. Hidden while the start is near: <c>Children = [new ScrollButtonControl()]</c>.
/// </summary>
public sealed class ScrollButtonControl : Widget
{
    /// <summary>Units from the start of the list within which the button stays hidden.</summary>
    private const float MinScroll = 200;

    private readonly ScrollView? list;
    private readonly RoundButton button;

    /// <param name="list">Needed only if the button isn't a child of its list.</param>
    public ScrollButtonControl(ScrollView? list = null)
    {
        this.list = list;
        Anchor = Anchor.BottomRight;
        Position = new Vector2(-16, 10);
        Add(button = new RoundButton(Sprites.Icons.Up, () => View.GlideToStart())
        {
            Look = ButtonLook.SmallRoundWood, Active = false,
        });
    }

    /// <summary>Replaces the arrow that points up, for a list that starts elsewhere.</summary>
    public SpriteId Icon
    {
        init => button.Icon = value;
    }

    private ScrollView View => list ?? (ScrollView)Parent!;

    protected override void OnCreated() => View.Changed += () => button.Active = View.Offset.Length() > MinScroll;
}
