namespace Tarrowind.GameCore.Ui.Kit;

/// <summary>A scroll bar for the right edge of a list: <c>Children = [new ScrollRail()]</c>.</summary>
public sealed class ScrollRail : ScrollBar
{
    private static readonly Color wood = Color.Hex(0x8C5530);

    public ScrollRail() : base(new Pill(wood)) => Width = 6;

    protected override void Draw(Painter painter) => painter.Fill(Area, Theme.Line, Width / 2);
}
